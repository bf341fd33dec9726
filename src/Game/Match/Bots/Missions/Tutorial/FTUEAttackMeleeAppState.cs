using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions;

namespace PawBrawl.Match.Bots.Missions.Tutorial;

public sealed class FTUEAttackMeleeAppState(VoduzBotFTUEApp bot) : FTUEMissionState(bot, EBotMissionState.FTUEAttackMelee,
    new GoToOpponentRangeActionState(bot), new BotMeleeAttackActionState(bot), new ChaseRangeActionState(bot))
{
    public override bool CanMissionBeSelected() => base.CanMissionBeSelected() && Blackboard.OpponentsInSight.Count > 0;
    protected override bool InitBlackboardMembers() => GoTo(GetAvailableTarget(margin: 0));
}
