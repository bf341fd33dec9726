namespace PawBrawl.AI;

/// <summary>How full that deposit is, measured by the fullest at the start.</summary>
public sealed class CrystalCapacityEvaluator : EvaluatorBase
{
    protected override float EvaluateProperty() => (Bot.AIBrain.FindCrystalToMine().Live()?.Capacity ?? 0) / Bot.AIBrain.CrystalBrain.MaxCrystalCapacity;
}
