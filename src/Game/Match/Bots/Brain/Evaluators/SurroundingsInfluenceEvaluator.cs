using PawBrawl.Match.Bots;

namespace PawBrawl.AI;

/// <summary>How strongly its team holds the land around it.</summary>
public sealed class SurroundingsInfluenceEvaluator : EvaluatorBase
{
    protected override float EvaluateProperty() => Bot.AIBrain.EstimateRegionAroundBot() / BotBalancingHelper.c_InfluenceFirstThreshold;
}
