using System.Numerics;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Summoning;

/// <summary>What a <see cref="BuddyInvoker"/> is doing, and what its player sees on the button.</summary>
public abstract class BuddyInvokerState(EBuddyInvokerUIState state, BuddyInvoker invoker) : FSMState(state)
{
    protected readonly BuddyInvoker m_BuddyInvoker = invoker;

    public EBuddyInvokerUIState StateEnum => state;

    public override void Enter()
    {
        base.Enter();
        m_BuddyInvoker.ChangeView(state);
    }

    /// <param name="delta">Seconds.</param>
    public virtual void FireUpdate(float delta) { }

    /// <summary>What a state does not know, it ignores.</summary>
    public virtual void FireInput(EBuddyInvokerInput input, BuddySlot spawnedBuddy, Vector3 pos, Action? onSuccessed, Action? onCancelled) { }
}

/// <summary>On its way home.</summary>
public sealed class BuddyInvokerStateInactive(BuddyInvoker invoker) : BuddyInvokerState(EBuddyInvokerUIState.Inactive, invoker);
