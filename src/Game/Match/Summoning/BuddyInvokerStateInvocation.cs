using System.Numerics;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.Online.Analytics;

namespace PawBrawl.Match.Summoning;

/// <summary>Ready to be called.</summary>
public sealed class BuddyInvokerStateInvocation(BuddyInvoker invoker) : BuddyInvokerState(EBuddyInvokerUIState.Invocation, invoker)
{
    public override void Enter()
    {
        base.Enter();
        AnalyticsNetworker.StartDuration(m_BuddyInvoker.VoduzMaster, m_BuddyInvoker.Unit, EDurationType.Inventory);
    }

    public override void Exit()
    {
        base.Exit();
        AnalyticsNetworker.EndDuration(m_BuddyInvoker.VoduzMaster, m_BuddyInvoker.Unit, EDurationType.Inventory);
    }

    /// <summary>A refusal shows the button as it was: the player's own program may have been ahead.</summary>
    public override void FireInput(EBuddyInvokerInput input, BuddySlot spawnedBuddy, Vector3 pos, Action? onSuccessed, Action? onCancelled)
    {
        if (input != EBuddyInvokerInput.Invocation) return;
        if (m_BuddyInvoker.InvokeBuddy(spawnedBuddy, pos))
        {
            onSuccessed?.Invoke();
            return;
        }
        m_BuddyInvoker.ChangeView(EBuddyInvokerUIState.Invocation);
        onCancelled?.Invoke();
    }
}
