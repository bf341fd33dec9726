using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Parallel;

/// <summary>Strikes whoever its weapon reaches, or mines, in passing. Then it pauses, the longer the gentler it is.</summary>
public sealed class VoduzActionParallelActionState(VoduzBotApp bot) : ParallelActionState(bot, EBotParallelAction.VoduzAction)
{
    public override void Enter()
    {
        base.Enter();
        var avatar = VoduzBotApp.BotBlackboard.VoduzNetworker;
        float pause = 0;
        if (avatar.VoduzManager.StatePawBrawl?.FightingState?.Target.Live() is { } target && (target is not CrystalBaseNetworker || VoduzBotApp.BotBlackboard.BotDifficulty >= 0))
        {
            avatar.VoduzController!.VoduzAction(EButtonInput.None, avatar.VoduzAction);
            BotDifficultyHelper.GetParallelActionCooldown(VoduzBotApp, out pause);
            pause += avatar.WeaponInHandRate;
        }
        TerminateParallelAction(pause);
    }
}
