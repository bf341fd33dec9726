using PawBrawl.Match.Rules;
using PawBrawl.Match.Summoning;

namespace PawBrawl.AI;

/// <summary>The share of its buddies that it can call.</summary>
public sealed class BuddyAvailableCountEvaluator : EvaluatorBase
{
    protected override float EvaluateProperty() => Avatar.BuddyInvokers.Count > 0 ? (float)Bot.Buddies.Count(EBuddyInvokerUIState.Invocation) / Avatar.BuddyInvokers.Count : 0;
}
