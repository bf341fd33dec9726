using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions;

namespace PawBrawl.Match.Bots.Missions;

/// <summary>Collects what others have lost.</summary>
public sealed class CrystalPickUpAppState : BotMissionState
{
    public CrystalPickUpAppState(VoduzBotApp bot) : base(bot, EBotMissionState.CrystalPickUp, new GoOnPositionActionState(bot))
    {
        Blackboard.OnItemExitSight += AbortMission;
        Blackboard.OnLowLife += AbortMission;
    }

    public override bool CanMissionBeSelected() => VoduzBotApp.AIBrain.FindBestCrystalItem(isOmniscient: false) != null;

    protected override bool InitBlackboardMembers() => GoTo(Grounded(VoduzBotApp.AIBrain.FindBestCrystalItem(isOmniscient: false)));
}
