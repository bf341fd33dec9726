using PawBrawl.Match.Units;

namespace PawBrawl.AI;

/// <summary>How whole the enemies in sight are, on average.</summary>
public sealed class OpponentSumHPEvaluator : EvaluatorBase
{
    protected override float EvaluateProperty()
    {
        var opponents = Blackboard.OpponentsInSight;
        float sum = 0;
        for (int i = 0; i < opponents.Count; i++)
            if (opponents[i] is { IsLateSpawned: true } opponent && opponent != null) sum += opponent is UnitNetworker { InNetworkPipeline: true, LifeMax: > 0 } unit ? unit.GetLifeFillAmount() : 1;
        return opponents.Count > 0 ? sum / opponents.Count : 0;
    }
}
