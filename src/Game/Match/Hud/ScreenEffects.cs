using System.Numerics;
using PawBrawl.Match.Fighters.Passives;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud;

/// <summary>Waits for its first user.</summary>
public static class ScreenEffects
{
    extension(PassiveEffectFeedbacksManager shown)
    {
        /// <summary>Over the whole picture, only for the player whose avatar this is.</summary>
        /// <param name="fx">Its template's name; empty for none.</param>
        public SceneObject? LaunchFXOnScreen(string fx)
        {
            if (fx.Length == 0 || !VoduzNetworker.IsMainPlayerSet || VoduzNetworker.MainPlayer != shown.Networker || PawBrawlGameUI.Instance == null) return null;
            if (PawBrawlRessourcesHelper.LoadUIFX(fx, logError: true).Live()?.Copy(PawBrawlGameUI.Instance.Object) is not { } made) return null;
            made.LocalPosition = Vector3.Zero;
            return made;
        }
    }
}
