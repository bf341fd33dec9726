using PawBrawl.App.Cameras;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Skills;

/// <summary>Applies what skills do to players.</summary>
public static class SSPlayerPropertyModificator
{
    public static void Apply(SSApplyPlayerEffect effect, VoduzNetworker? ownerPlayer, VoduzNetworker? targetPlayer, SceneObject? source)
    {
        if (targetPlayer != null && effect.Type == EPlayerEffectProperty.CameraShake) CameraShake(targetPlayer, effect.Value, effect.Duration, source);
    }

    /// <summary>Only on the screen of the player who was hit.</summary>
    static void CameraShake(VoduzNetworker targetPlayer, float intensity, float duration, SceneObject? source)
    {
        if (targetPlayer.IsLocalPlayer) CameraManager.Shake(intensity, duration, source.Live()?.Position, source);
    }
}
