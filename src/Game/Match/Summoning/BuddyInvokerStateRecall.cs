using System.Numerics;
using PawBrawl.Data.Loadouts;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Summoning;

/// <summary>In the field, and can be called back.</summary>
public sealed class BuddyInvokerStateRecall(BuddyInvoker invoker) : BuddyInvokerState(EBuddyInvokerUIState.Recall, invoker)
{
    public override void FireInput(EBuddyInvokerInput input, BuddySlot spawnedBuddy, Vector3 pos, Action? onSuccessed, Action? onCancelled)
    {
        if (input != EBuddyInvokerInput.Recall) return;
        m_BuddyInvoker.StartRecalling();
        onSuccessed?.Invoke();
    }
}
