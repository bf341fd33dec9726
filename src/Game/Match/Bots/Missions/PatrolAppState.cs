using System.Numerics;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions;

namespace PawBrawl.Match.Bots.Missions;

/// <summary>Looks around in the arena while nothing better is to be done. The tutorial's bot stands and waits.</summary>
public sealed class PatrolAppState : BotMissionState
{
    public PatrolAppState(VoduzBotBaseApp bot) : base(bot, EBotMissionState.Patrol, bot is VoduzBotApp ? [new GoOnPositionActionState(bot)] : [])
    {
        Blackboard.OnVoduzAllyEnterSight += AbortMission;
        Blackboard.OnVoduzOpponentEnterSight += AbortMission;
        Blackboard.OnBuddyOpponentEnterSight += AbortMission;
        Blackboard.OnCrystalRespawn += _ => AbortMission();
    }

    public override bool CanMissionBeSelected() => true;

    /// <summary>Always there, never good enough: it is what is left.</summary>
    public override float Evaluate() => 0.1f;

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (StateTime >= BotBalancingHelper.c_MissionTimeOut) AbortMission();
    }

    protected override bool InitBlackboardMembers() => VoduzBotApp is VoduzBotFTUEApp || GoTo(VoduzBotApp.AIBrain.FindPositionToPatrol(out var place) ? place : (Vector3?)null);
}
