using System.Numerics;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Bodies.Brains;

/// <summary>Walks from edge to edge of its territory, with pauses.</summary>
public sealed class BrainStatePatrol(IABrain brain, RigidBodyWrapper rigidBody) : BrainState(EBrainState.Patrol, brain)
{
    const float c_TerritoryUnlockerTime = 4, c_Reached = 1.5f, c_ShortestPause = 3, c_LongestPause = 10;

    TerritoryNode[] m_PatrolPath = [];
    int m_PathProgress;
    float m_PatrolPauseTime, m_PatrolDurationBeetweenNodes;

    public override void Enter()
    {
        base.Enter();
        SelectTerritoryPath();
    }

    public override void Update()
    {
        base.Update();
        if (m_PathProgress >= m_PatrolPath.Length) return;
        if (m_PatrolPauseTime > 0)
        {
            m_PatrolPauseTime -= m_Brain.DeltaTime;
            return;
        }
        if ((m_PatrolDurationBeetweenNodes += m_Brain.DeltaTime) > c_TerritoryUnlockerTime)
        {
            m_Brain.IA.Territory!.Regenerate(rigidBody.Position, panic: true);
            SelectTerritoryPath();
            return;
        }
        var node = m_PatrolPath[m_PathProgress];
        m_Brain.IA.Move.FollowP0(node.Position);
        if (Vector2.Distance(rigidBody.Position.XZ(), node.Position2D) >= c_Reached) return;
        m_PatrolDurationBeetweenNodes = 0;
        if (++m_PathProgress < m_PatrolPath.Length) return;
        SelectTerritoryPath();
        m_Brain.IA.Move.Stop(false);
        m_PatrolPauseTime = c_ShortestPause + Lehmer.FloatValue * (c_LongestPause - c_ShortestPause);
    }

    void SelectTerritoryPath()
    {
        m_PathProgress = 0;
        m_PatrolDurationBeetweenNodes = 0;
        m_PatrolPath = PathTo(extrimity: true);
        if (m_PatrolPath.Length == 1) m_PatrolPath = PathTo(extrimity: false); // it stands at that edge already, perhaps the only one
        if (m_PatrolPath.Length == 0) m_Brain.IA.Move.Stop(false);
    }

    TerritoryNode[] PathTo(bool extrimity) =>
        m_Brain.IA.Territory is { } territory && territory != null && territory.GetRandomNode(extrimity) is { } goal ? territory.GetPath(rigidBody.Position, goal.Position) ?? [] : [];
}
