using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Bots.Missions;

/// <summary>Gets away from all enemies in sight, best into a bush, and leaves them a buddy.</summary>
public sealed class FleeAppState : BotMissionState
{
    public FleeAppState(VoduzBotApp bot) : base(bot, EBotMissionState.Flee, new SpawnDefendBuddyActionState(bot), new GoToProximityActionState(bot), new CatchBreathActionState(bot)) =>
        Blackboard.OnVoduzAllyEnterSight += AbortMission;

    public override bool CanMissionBeSelected() => Avatar.GetLifeFillAmount() < BotBalancingHelper.c_MinimalHealthPercentageFallBack && Blackboard.OpponentsInSight.Count > 0;

    protected override bool InitBlackboardMembers() => GoTo(VoduzBotApp.AIBrain.FindPositionToFlee(out var place) && PawBrawlHelper.GetGroundedPosition(ref place) ? place : (Vector3?)null);
}
