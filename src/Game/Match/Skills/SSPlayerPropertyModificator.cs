using PawBrawl.App.Cameras;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Skills;

/// <summary>Applies what skills do to players.</summary>
public static class SSPlayerPropertyModificator
{
    public static void Apply(SSApplyPlayerEffect effect, VoduzNetworker? ownerPlayer, VoduzNetworker? targetPlayer, SceneObject? source)
    {
        if (targetPlayer == null) return;
        if (effect.Type == EPlayerEffectProperty.CameraShake) CameraShake(targetPlayer, effect.Value, effect.Duration, source);
        else if (effect.Type == EPlayerEffectProperty.ResetBuddyCooldown) ResetBuddiesCooldown(targetPlayer);
    }

    /// <summary>All that rest are ready. Only his host has them.</summary>
    static void ResetBuddiesCooldown(VoduzNetworker targetPlayer)
    {
        foreach (var invoker in targetPlayer.BuddyInvokers.Values) invoker.SetCooldownProgress(1);
    }

    /// <summary>Only on the screen of the player who was hit.</summary>
    static void CameraShake(VoduzNetworker targetPlayer, float intensity, float duration, SceneObject? source)
    {
        if (targetPlayer.IsLocalPlayer) CameraManager.Shake(intensity, duration, source.Live()?.Position, source);
    }
}
