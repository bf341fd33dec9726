using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Parallel;

/// <summary>Answers a situation with the ultimate, or else with a buddy that is good in it.</summary>
public sealed class SituationParallelActionState(VoduzBotApp bot, EBotParallelAction situation) : ParallelActionState(bot, situation)
{
    /// <summary>Seconds until it looks at its situation again.</summary>
    const float c_Pause = 0.2f;

    public override void Enter()
    {
        base.Enter();
        if (!UseUltimate()) InvokeBuddy();
        TerminateParallelAction(c_Pause);
    }

    bool UseUltimate() => BotSituationHelper.UseUltimateInSituation(VoduzBotApp, out var target) && VoduzBotApp.BotBlackboard.VoduzNetworker.BotTryLaunchUltimate(target);

    void InvokeBuddy()
    {
        if (!VoduzBotApp.Buddies.HasToWait && BotSituationHelper.SpawnBuddieInSituation(VoduzBotApp, out var unit, out var target)) VoduzBotApp.Buddies.InvokeBuddy(unit, target);
    }
}
