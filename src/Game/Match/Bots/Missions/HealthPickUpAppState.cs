using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Skills.Pickups;

namespace PawBrawl.Match.Bots.Missions;

/// <summary>Fetches a heart. Who sees none looks for one where other things lie, if he is badly hurt and nobody is after him; wounds that are not so bad heal while he mines.</summary>
public sealed class HealthPickUpAppState : BotMissionState
{
    const float c_BadlyHurt = 0.4f;

    public HealthPickUpAppState(VoduzBotApp bot) : base(bot, EBotMissionState.HealthPickUp, new GoOnPositionActionState(bot))
    {
        Blackboard.OnVoduzOpponentEnterSight += AbortMission;
        Blackboard.OnBuddyOpponentEnterSight += AbortMission;
        Blackboard.OnItemEnterSight += AbortMission;
        Blackboard.OnItemExitSight += AbortMission;
    }

    public override bool CanMissionBeSelected() => Avatar.GetLifeFillAmount() < BotBalancingHelper.c_MinimalHealthPercentageFallBack && Find() != null;

    protected override bool InitBlackboardMembers() => GoTo(Grounded(Find()));

    ItemNetworker? Find() => VoduzBotApp.AIBrain.FindBestItem(EPickup.Life, isOmniscient: false, goInvestigate: Avatar.GetLifeFillAmount() < c_BadlyHurt && Blackboard.OpponentPlayersInSight.Count == 0);
}
