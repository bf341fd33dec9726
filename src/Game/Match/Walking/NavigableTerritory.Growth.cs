using System.Numerics;

namespace PawBrawl.Match.Walking;

public sealed partial class NavigableTerritory
{
    const float c_ExplorationStepDistance = 2, c_ArroundCliffDistance = 1.5f, c_ExplorationDistanceFactor = 0.3f, c_ExplorationDotDirectionMinimal = 0;
    const float c_Apart = 1.9f, c_HighestStep = 2, c_CliffHeight = 1;
    const int c_Tries = 8, c_TooLittleAffinity = 10;

    void Expand(int steps)
    {
        ExpandsAlgorythm(steps);
        if (m_TerritoryNodes!.Count > 0) SetExtrimity(m_TerritoryNodes[^1], true);
    }

    /// <summary>Grows a branch from somewhere in the tree, ever further away from its start.</summary>
    void ExpandsAlgorythm(int steps)
    {
        var start = m_TerritoryNodes!.Count > 0 ? m_TerritoryNodes[m_Random.Next(m_TerritoryNodes.Count)] : AddNode(m_Origin, null);
        if (m_TerritoryNodes.Count == 1) SetExtrimity(start, true);
        TerritoryNode from = start;
        TerritoryNode? previous = null;
        float away = 0;
        for (int step = 0; step < steps; step++, away += c_ExplorationStepDistance * c_ExplorationDistanceFactor)
        {
            if (step > 0) SetExtrimity(start, false);
            if (FindNext(start, from, previous, away) is not { } next) return;
            (previous, from) = (from, next);
        }
    }

    TerritoryNode? FindNext(TerritoryNode start, TerritoryNode from, TerritoryNode? previous, float away)
    {
        var way = previous != null ? from.Position2D - previous.Position2D : Vector2.Zero;
        float heading = previous != null ? MathF.Atan2(way.Y, way.X) : GetRand() * MathF.Tau;
        float turn = GetRand() < 0.5f ? MathF.PI / 4 : -MathF.PI / 4;
        for (int i = 0; i < c_Tries; i++, heading += turn)
        {
            var (sin, cos) = MathF.SinCos(heading);
            if (ExploreAndGetNode(start, from, way, from.Position + new Vector3(cos, 0, sin) * c_ExplorationStepDistance, away) is { } found) return found;
        }
        return null;
    }

    TerritoryNode? ExploreAndGetNode(TerritoryNode start, TerritoryNode from, Vector2 way, Vector3 candidate, float away)
    {
        var place = candidate.XZ();
        if (Vector2.Dot(way, place - from.Position2D) < c_ExplorationDotDirectionMinimal || Vector2.Distance(place, start.Position2D) < away) return null;
        foreach (var node in m_TerritoryNodes!)
            if (Vector2.Distance(node.Position2D, place) < c_Apart) return null;

        var info = AWPosInfo.Detect(candidate);
        if (Cast.Down(Object.Position.Up(100), 200, AWMask.NoBuddies)) return null;
        var eye = from.Position.Up(0.5f);
        if (Cast.Ray(eye, info.Position.Up(0.5f) - eye, c_ExplorationStepDistance, AWMask.PathFinderObstacle, out _)) return null;
        if (Math.Abs(from.Position.Y - info.SurfaceY) > c_HighestStep || info.IsUnreachable) return null;
        if (!m_PanicGeneration && info.GetAffinityScore(m_NavConf!) <= c_TooLittleAffinity || IsNearCliff(info.Position)) return null;
        return AddNode(info.Position, from);
    }

    static bool IsNearCliff(Vector3 place)
    {
        for (int i = 0; i < 4; i++)
        {
            var (sin, cos) = MathF.SinCos(i * MathF.PI / 2);
            var beside = place.Up(1) + new Vector3(cos, 0, sin) * c_ArroundCliffDistance;
            if (!Cast.Down(beside, 2, AWMask.Invoker, out var hit) || Math.Abs(hit.Point.Y - place.Y) > c_CliffHeight) return true;
        }
        return false;
    }

    TerritoryNode AddNode(Vector3 position, TerritoryNode? parent)
    {
        var node = new TerritoryNode(position, parent);
        m_TerritoryNodes!.Add(node);
        return node;
    }
}
