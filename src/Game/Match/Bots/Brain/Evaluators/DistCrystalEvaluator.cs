namespace PawBrawl.AI;

/// <summary>How near the deposit is that it would mine.</summary>
public sealed class DistCrystalEvaluator : EvaluatorBase
{
    protected override float EvaluateProperty() => Nearness(Bot.AIBrain.FindCrystalToMine());
}
