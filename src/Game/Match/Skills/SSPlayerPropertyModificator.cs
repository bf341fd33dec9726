using PawBrawl.App.Cameras;
using PawBrawl.Match.Rules;
using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills;

/// <summary>Applies what skills do to players.</summary>
public static class SSPlayerPropertyModificator
{
    extension(SSPlayerEffect effect)
    {
        public void ApplyEffect(VoduzNetworker? ownerPlayer, VoduzNetworker? targetPlayer, SceneObject? source)
        {
            if (targetPlayer != null && targetPlayer.EnabledInHierarchy && targetPlayer.IsActiveForGameplay) SSPlayerEffect.ApplyProperty(effect.Effects, ownerPlayer, targetPlayer, source);
        }

        public static void ApplyProperty(SSApplyPlayerEffect change, VoduzNetworker? ownerPlayer, VoduzNetworker? targetPlayer, SceneObject? source)
        {
            if (change.Type != EPlayerEffectProperty.None && targetPlayer != null) Apply(change, ownerPlayer, targetPlayer, source);
        }
    }

    extension(SSOnPlayerSpellAction action)
    {
        public bool IsAvailableTarget(VoduzNetworker ownerPlayer, VoduzNetworker targetPlayer) =>
            ownerPlayer == targetPlayer ? action.OnSelf : ownerPlayer.Team == targetPlayer.Team ? action.OnAllies : action.OnEnnemies;

        public void Apply(VoduzNetworker ownerPlayer, SceneObject source)
        {
            foreach (var player in VoduzNetworker.Players)
            {
                if (!action.IsAvailableTarget(ownerPlayer, player)) continue;
                foreach (var effect in action.Effects) SSPlayerEffect.ApplyProperty(effect, ownerPlayer, player, source);
            }
        }
    }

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
