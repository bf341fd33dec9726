using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Bots.Actions;

namespace PawBrawl.Match.Bots.Missions;

/// <summary>Lies in wait in the nearest bush, and falls upon who comes by, until it is found. Beside this it does nothing that could give it away.</summary>
public sealed class HideInBushAppState : BotMissionState
{
    public HideInBushAppState(VoduzBotApp bot) : base(bot, EBotMissionState.HideInBush,
        new GoOnPositionActionState(bot), new RecallBuddyActionState(bot, forceRecall: true), new WaitEventActionState(bot),
        new SpawnAttackBuddyActionState(bot), new BotUltimateActionState(bot), new BotAttackActionState(bot))
    {
        Blackboard.OnBeingDamage += AbortMission;
        Blackboard.OnCrystalRespawn += _ => AbortMission();
    }

    /// <summary>Whole, unseen, and with no full deposit to mine instead.</summary>
    public override bool CanMissionBeSelected() => Avatar.Life >= Avatar.LifeMax && Blackboard.OpponentPlayersInSight.Count == 0 && !IsAnyCrystalFull()
        && GetClosestBushPosition() is { } bush && Vector3.Distance(bush, Avatar.Object.Position) <= Blackboard.BotViewRange;

    protected override bool InitBlackboardMembers() => GoTo(GetClosestBushPosition());

    /// <summary>One that has not opened yet is of no use to anybody.</summary>
    static bool IsAnyCrystalFull()
    {
        foreach (var crystal in CrystalBaseNetworker.Instances)
            if (crystal is { IsCrystalFull: true, IsCrystalDespawned: false }) return true;
        return false;
    }

    Vector3? GetClosestBushPosition()
    {
        Vector3? closest = null;
        float least = float.MaxValue;
        foreach (var bush in InvisibilityHider.Instances)
        {
            float distance = Vector3.Distance(bush.Object.Position, Avatar.Object.Position);
            if (distance < least) (closest, least) = (bush.Object.Position, distance);
        }
        return closest;
    }
}
