using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>The bubble around an avatar dents with each hit that its shield takes, and goes with the last of it.</summary>
[AbilityOf<VoduzNetworker>]
sealed class ShieldLook : TQObject
{
    public ShieldLook(VoduzNetworker avatar)
    {
        avatar.OnStatsChange += () =>
        {
            if (avatar.Shield <= 0) avatar.UnitProperties.StopEffect(EPassiveEffect.Shield);
        };
        avatar.OnDamaged += (_, _, _) =>
        {
            if (!avatar.Killed && avatar.Shield > 0) avatar.UnitProperties.LaunchHitAnimations(EPassiveEffect.Shield);
        };
    }
}
