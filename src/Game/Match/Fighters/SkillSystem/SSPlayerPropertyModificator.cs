using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Fighters.SkillSystem;

/// <summary>Applies what skills do to players.</summary>
public static class SSPlayerPropertyModificator
{
    public static void Apply(SSApplyPlayerEffect effect, VoduzNetworker? ownerPlayer, VoduzNetworker? targetPlayer, SceneObject? source)
    {
        if (targetPlayer != null && effect.Type == EPlayerEffectProperty.CameraShake) CameraShake(targetPlayer, effect.Value);
    }

    /// <summary>Only on the screen of the player who was hit.</summary>
    static void CameraShake(VoduzNetworker targetPlayer, float intensity)
    {
        if (targetPlayer.IsLocalPlayer && Visuals.Current.MainCamera is { } camera) camera.Object.GetOrAdd<ImpulseSource>().Generate(intensity);
    }
}
