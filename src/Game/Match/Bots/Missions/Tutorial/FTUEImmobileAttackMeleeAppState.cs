using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions;

namespace PawBrawl.Match.Bots.Missions.Tutorial;

/// <summary>Strikes who comes within reach, and does not move.</summary>
public sealed class FTUEImmobileAttackMeleeAppState(VoduzBotFTUEApp bot) : FTUEMissionState(bot, EBotMissionState.FTUEImmobileAttackMelee,
    new BotMeleeAttackActionState(bot), new WaitCustomTimeActionState(bot, 1))
{
    public override bool CanMissionBeSelected() =>
        base.CanMissionBeSelected() && !Bot.AvailableMission.Contains(EBotMissionState.FTUEWaitOnce) && Blackboard.OpponentsInSight.Count > 0;

    protected override bool InitBlackboardMembers() => (Blackboard.BotTarget = GetAvailableTarget(margin: 0)) != null;
}
