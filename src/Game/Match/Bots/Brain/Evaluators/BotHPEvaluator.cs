namespace PawBrawl.AI;

/// <summary>Its own life.</summary>
public sealed class BotHPEvaluator : EvaluatorBase
{
    protected override float EvaluateProperty() => Avatar.LifeMax > 0 ? Avatar.GetLifeFillAmount() : 0;
}
