using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Summoning;

/// <summary>Knocked out, and lies there for a moment.</summary>
public sealed class BuddyInvokerStateKO(BuddyInvoker invoker) : BuddyInvokerState(EBuddyInvokerUIState.KO, invoker)
{
    float m_TimeProgress;

    public override void Enter()
    {
        base.Enter();
        m_TimeProgress = 0;
        m_BuddyInvoker.BuddyKilled = true;
    }

    public override void FireUpdate(float delta)
    {
        if ((m_TimeProgress += delta) > PBGameplayRSD.Instance.BuddyKODuration) m_BuddyInvoker.ReturnAllInDeckFromKO();
    }
}
