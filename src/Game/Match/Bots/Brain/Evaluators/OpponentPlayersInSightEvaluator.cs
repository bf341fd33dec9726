namespace PawBrawl.AI;

/// <summary>The share of all opposing avatars that it sees.</summary>
public sealed class OpponentPlayersInSightEvaluator : EvaluatorBase
{
    protected override float EvaluateProperty() => Blackboard.AllOpponents.Count > 0 ? (float)Blackboard.OpponentPlayersInSight.Count / Blackboard.AllOpponents.Count : 0;
}
