using System.Numerics;

namespace PawBrawl.Match.Minds;

/// <summary>Nothing to do: stays where it belongs, near its master or where it was called, and out of his way.</summary>
public sealed class IdleState(BuddyFightingState fightingState) : BaseState(EBrainStateArenaSubState.Idle, fightingState)
{
    /// <summary>How near is near. Into a bush it follows its master closely.</summary>
    const float c_Tolerance = 3, c_HiddenTolerance = 0.2f, c_AsideTolerance = 0.4f, c_HordeRadius = 3;

    float m_HordeAngleStart;

    public override void Enter()
    {
        base.Enter();
        m_HordeAngleStart = Lehmer.FloatValue * MathF.Tau;
    }

    public override void Update()
    {
        base.Update();
        if (m_FightingState.InfluenceZone is not { } zone) return;
        if (m_FightingState.VoduzMaster is { InNetworkPipeline: true, IsInvisible: true } && !Buddy.IsInvisible) IA.Move.FollowP0(zone.Object.Position, c_HiddenTolerance);
        else if (FindWayAside() is { } aside) IA.Move.FollowP0(aside, c_AsideTolerance);
        else IA.Move.FollowP0(Place(zone.Object.Position), c_Tolerance);
    }

    /// <summary>Several of a kind stand on a circle.</summary>
    Vector3 Place(Vector3 center)
    {
        if (Buddy.HordeCount < 2) return center;
        var (sin, cos) = MathF.SinCos(MathF.Tau / Buddy.HordeCount * Buddy.HordeID + m_HordeAngleStart);
        return center + new Vector3(cos, 0, sin) * c_HordeRadius;
    }
}
