namespace PawBrawl.AI;

/// <summary>Opposing buddies that it sees, for each opposing avatar there is.</summary>
public sealed class OpponentBuddiesInSightEvaluator : EvaluatorBase
{
    protected override float EvaluateProperty() => Blackboard.AllOpponents.Count > 0 ? (float)Blackboard.OpponentsBuddiesInSight.Count / Blackboard.AllOpponents.Count : 0;
}
