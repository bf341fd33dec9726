using System.Numerics;

namespace PawBrawl.Engine.Physics;

/// <summary>Finds ways over one ground. Its arrays are used again, so it serves one search at a time.</summary>
sealed class PathSearch(WalkableGround ground)
{
    /// <summary>How far a place may lie from where one can stand.</summary>
    const float c_Reach = 3;

    /// <summary>How many blocked cells are looked beyond for a longer straight line.</summary>
    const int c_LookBeyond = 8;

    readonly float[] m_Cost = new float[ground.Count];
    readonly int[] m_Before = new int[ground.Count];
    readonly int[] m_Round = new int[ground.Count];
    readonly PriorityQueue<int, float> m_Open = new();
    readonly List<int> m_Way = [];
    int m_Searches;

    public void Run(GroundPath path)
    {
        path.State = EPathState.Failed;
        path.Points.Clear();
        int start = ground.Nearest(path.From, c_Reach, out var from), goal = ground.Nearest(path.To, c_Reach, out var to);
        path.IsCutOff = start != WalkableGround.c_None && goal != WalkableGround.c_None && !ground.AreJoined(start, goal);
        if (start == WalkableGround.c_None || goal == WalkableGround.c_None || path.IsCutOff) return;
        path.State = EPathState.Found;
        if (!ground.IsClear(start, from, goal, to))
        {
            FindWay(start, goal);
            Straighten(from, to, path.Points);
        }
        path.Points.Add(to);
    }

    void FindWay(int start, int goal)
    {
        m_Searches++;
        m_Open.Clear();
        m_Open.Enqueue(start, 0);
        (m_Cost[start], m_Before[start], m_Round[start]) = (0, start, m_Searches);
        while (m_Open.TryDequeue(out int cell, out float guess) && cell != goal)
        {
            if (guess > m_Cost[cell] + Left(cell, goal) + 0.001f) continue; // found a shorter way here since
            for (int d = 0; d < 8; d++)
            {
                if (!ground.IsOpen(cell, d)) continue;
                int next = ground.Next(cell, d);
                float cost = m_Cost[cell] + WalkableGround.StepLength(d);
                if (m_Round[next] == m_Searches && cost >= m_Cost[next]) continue;
                (m_Cost[next], m_Before[next], m_Round[next]) = (cost, cell, m_Searches);
                m_Open.Enqueue(next, cost + Left(next, goal));
            }
        }
        m_Way.Clear();
        for (int cell = goal; cell != start; cell = m_Before[cell]) m_Way.Add(cell);
        m_Way.Add(start);
        m_Way.Reverse();
    }

    /// <summary>From each corner on to the farthest cell in a clear line.</summary>
    void Straighten(Vector3 from, Vector3 to, List<Vector3> corners)
    {
        int at = 0;
        var place = from;
        while (true)
        {
            int farthest = at + 1;
            for (int i = at + 2, blocked = 0; i < m_Way.Count && blocked < c_LookBeyond; i++)
            {
                if (ground.IsClear(m_Way[at], place, m_Way[i], Place(i))) (farthest, blocked) = (i, 0);
                else blocked++;
            }
            if (farthest >= m_Way.Count - 1) return;
            at = farthest;
            place = Place(at);
            corners.Add(place);
        }

        Vector3 Place(int i) => i == m_Way.Count - 1 ? to : ground.Middle(m_Way[i]);
    }

    /// <summary>Cells still to go if nothing were in the way.</summary>
    float Left(int cell, int goal)
    {
        int dx = Math.Abs(cell % ground.Width - goal % ground.Width), dz = Math.Abs(cell / ground.Width - goal / ground.Width);
        return Math.Max(dx, dz) + 0.41421356f * Math.Min(dx, dz);
    }
}
