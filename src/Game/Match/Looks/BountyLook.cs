using PawBrawl.Data.Creatures;
using PawBrawl.FX.Manager;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Looks;

/// <summary>What a knock-out pays flies from who lies there to who did it.</summary>
[AbilityOf<VoduzNetworker>(EAbilityPlace.Screen)]
sealed class BountyLook : TQObject
{
    readonly VoduzNetworker m_Avatar;

    public BountyLook(VoduzNetworker avatar)
    {
        m_Avatar = avatar;
        avatar.OnKill += (victim, unit, _) => Pay(victim, unit);
        avatar.OnBuddyKill += (_, victim, unit, _) => Pay(victim, unit);
    }

    void Pay(VoduzNetworker? victim, EUnitType unit)
    {
        if (unit == EUnitType.Avatar && victim.Live() is { } fallen && m_Avatar.Bounty > 0)
            VFXManager.MoveToEffect(EPickup.Crystal10, ENetworkVFX.ItemCollected, fallen.LastAlivePosition, m_Avatar);
    }
}
