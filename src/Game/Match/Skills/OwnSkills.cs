using PawBrawl.Match.Fighters;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Skills.States;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills;

/// <summary>What units ask for without knowing any skill.</summary>
[AbilityOf<UnitNetworker>(EAbilityPlace.Host)]
sealed class OwnSkills : TQObject
{
    public OwnSkills(UnitNetworker unit)
    {
        unit.OnCrystalsSpilled += PickupManager.CreateCrystalDrop;
        unit.OnCast += (source, spell, place) => SkillSystemManager.ActionSpell(source, spell, place, unit, null, 0);
    }
}

/// <summary>What an avatar does with its hands, and the walls that its buddies plant.</summary>
[AbilityOf<VoduzNetworker>]
sealed class AvatarSkills : TQObject
{
    public AvatarSkills(VoduzNetworker avatar)
    {
        avatar.OnBarrierPlanted += SkillStateRidazovBarrier.InitRidazovBarrierCollisions;
        avatar.OnFighterStateMachineReady += () =>
        {
            var fighting = avatar.VoduzManager.StatePawBrawl!.FightingState!;
            fighting.Register(new AttackSubState(fighting));
            fighting.Register(new UltimateSubState(fighting));
        };
    }
}
