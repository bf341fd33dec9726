using PawBrawl.Match.Units;
using PawBrawl.UI.Looks;

namespace PawBrawl.Match.Looks;

/// <summary>On the player's own program: the picture's edges glow in the last part of the match.</summary>
[AbilityOf<VoduzNetworker>(EAbilityPlace.Player)]
sealed class OwnCrunchTime : TQObject
{
    public OwnCrunchTime(VoduzNetworker avatar) => avatar.OnCrunchTime += static () =>
    {
        if (RendererFeaturesManager.IsInstanciated) RendererFeaturesManager.Instance.StartFullScreenPRFAnim(EFullScreenPRF.CrunchTimeVignette, isLooping: true);
    };
}
