using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Summoning;

namespace PawBrawl.AI;

/// <summary>Hunters that it can call.</summary>
public sealed class AttackAptitudeEvaluator : EvaluatorBase
{
    protected override float EvaluateProperty() =>
        Avatar.BuddyInvokers.Count > 0 ? PawBrawlHelper.BuddyOfClassAvailableInInvoker(Avatar, EBuddyClass.Hunter) / (float)Avatar.BuddyInvokers.Count : 0;
}
