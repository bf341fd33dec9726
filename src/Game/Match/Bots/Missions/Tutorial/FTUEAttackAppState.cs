using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions;
using PawBrawl.Match.Bots.Actions.Tutorial;

namespace PawBrawl.Match.Bots.Missions.Tutorial;

public sealed class FTUEAttackAppState(VoduzBotFTUEApp bot) : FTUEMissionState(bot, EBotMissionState.FTUEAttack,
    new GoToOpponentRangeActionState(bot), new FTUESpawnRandomBuddyActionState(bot), new BotAttackActionState(bot), new ChaseRangeActionState(bot))
{
    public override bool CanMissionBeSelected() => base.CanMissionBeSelected() && Blackboard.OpponentsInSight.Count > 0;
    protected override bool InitBlackboardMembers() => GoTo(GetAvailableTarget());
}
