using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Match.Bots.Parallel;

/// <summary>What a bot does beside its mission. It hands back to <see cref="NoParallelActionState"/> when it is done.</summary>
public abstract class ParallelActionState(VoduzBotApp bot, EBotParallelAction action) : FSMState(action)
{
    float m_TerminatesAfter = float.PositiveInfinity;

    protected VoduzBotApp VoduzBotApp => bot;
    public EBotParallelAction CurrentState => action;

    public override void Enter()
    {
        base.Enter();
        bot.BotBlackboard.BotParallelAction = action;
    }

    public override void Update()
    {
        base.Update();
        if (StateTime < m_TerminatesAfter) return;
        m_TerminatesAfter = float.PositiveInfinity;
        bot.ChangeState(EBotParallelAction.NoParallelAction);
    }

    /// <param name="delay">Seconds since it began, in which the bot does nothing else beside its mission.</param>
    protected void TerminateParallelAction(float delay) => m_TerminatesAfter = delay;
}
