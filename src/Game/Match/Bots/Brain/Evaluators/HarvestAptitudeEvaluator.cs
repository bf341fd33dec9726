using PawBrawl.Data.Creatures;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Summoning;

namespace PawBrawl.AI;

/// <summary>Gatherers that it can call, and how quickly it strikes.</summary>
public sealed class HarvestAptitudeEvaluator : EvaluatorBase
{
    const float c_MaxHarvestRate = 2;

    protected override float EvaluateProperty()
    {
        if (Avatar.BuddyInvokers.Count == 0) return 0;
        float gatherers = PawBrawlHelper.BuddyOfClassAvailableInInvoker(Avatar, EBuddyClass.Gatherer) / (float)Avatar.BuddyInvokers.Count;
        return (gatherers + Avatar.AttackRate / c_MaxHarvestRate) / 2;
    }
}
