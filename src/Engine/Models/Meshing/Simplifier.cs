/*
 * Thins a triangle surface in place, working on the surface's own lists. Measure gives each point
 * the planes of its triangles and the list of those triangles, which HoldBorders needs to find
 * colour borders and add planes for them. Collapse then merges the cheapest edges from a queue,
 * and Pack closes the gaps in the lists. The four steps only work in this order.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace PawBrawl.Engine.Models.Meshing;

/// <summary>
/// Collapses the edges that matter least until a budget is met. Borders between areas of colour are held like creases,
/// long edges cost a little more.
/// </summary>
sealed class Simplifier
{
    const float c_BorderWeight = 4;

    readonly Surface m_Surface;
    readonly List<Vector3> m_Points;
    readonly List<int> m_Corners;
    readonly Quadric[] m_Quadrics;
    /// <summary>
    /// The triangles still alive at each point. Collapse keeps this in step with m_Corners, and the
    /// border and shape tests rely on it.
    /// </summary>
    readonly List<int>[] m_Around;
    /// <summary>
    /// Raised when a point takes in another and -1 once it is merged away, so queued edges with
    /// older numbers are known as stale.
    /// </summary>
    readonly int[] m_Version;
    readonly bool[] m_Border;
    readonly bool[] m_Gone;
    readonly PriorityQueue<(int A, int B, int VersionA, int VersionB, Vector3 Point), double> m_Queue;
    /// <summary>
    /// The round in which a point was last marked. Raising m_Round makes all marks old without
    /// clearing the array.
    /// </summary>
    readonly int[] m_Seen;
    int m_Round;

    Simplifier(Surface surface)
    {
        m_Surface = surface;
        m_Points = surface.Points;
        m_Corners = surface.Corners;
        m_Quadrics = new Quadric[m_Points.Count];
        m_Around = new List<int>[m_Points.Count];
        m_Version = new int[m_Points.Count];
        m_Seen = new int[m_Points.Count];
        m_Border = new bool[m_Points.Count];
        m_Gone = new bool[surface.TriangleCount];
        m_Queue = new(m_Corners.Count);
        for (var i = 0; i < m_Around.Length; i++) m_Around[i] = new(8);
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public static void Reduce(Surface surface, int budget)
    {
        if (surface.TriangleCount <= budget) return;
        var simplifier = new Simplifier(surface);
        simplifier.Measure();
        simplifier.HoldBorders();
        simplifier.Collapse(budget);
        simplifier.Pack();
    }

    void Measure()
    {
        for (var triangle = 0; triangle < m_Gone.Length; triangle++)
        {
            int a = m_Corners[triangle * 3], b = m_Corners[triangle * 3 + 1], c = m_Corners[triangle * 3 + 2];
            var normal = Vector3.Cross(m_Points[b] - m_Points[a], m_Points[c] - m_Points[a]);
            var area = normal.Length();
            // A triangle without area is not divided by zero, and its weight is next to nothing.
            if (area > 1e-12f) normal /= area;
            foreach (var corner in (ReadOnlySpan<int>)[a, b, c])
            {
                m_Quadrics[corner].AddPlane(normal, m_Points[a], area);
                m_Around[corner].Add(triangle);
            }
        }
    }

    void HoldBorders()
    {
        if (m_Surface.Areas.TrueForAll(area => area == m_Surface.Areas[0])) return;
        for (var triangle = 0; triangle < m_Gone.Length; triangle++)
            for (var k = 0; k < 3; k++)
            {
                int a = m_Corners[triangle * 3 + k], b = m_Corners[triangle * 3 + (k + 1) % 3], c = m_Corners[triangle * 3 + (k + 2) % 3];
                if (!IsBorder(triangle, a, b)) continue;
                var along = m_Points[b] - m_Points[a];
                // Lies in the triangle's plane, square to the edge. A plane with this normal lets
                // points slide along the border freely but makes leaving it sideways costly.
                var across = Vector3.Cross(along, Vector3.Cross(along, m_Points[c] - m_Points[a]));
                if (across.LengthSquared() < 1e-20f) continue;
                across = Vector3.Normalize(across);
                m_Quadrics[a].AddPlane(across, m_Points[a], along.LengthSquared() * c_BorderWeight);
                m_Quadrics[b].AddPlane(across, m_Points[a], along.LengthSquared() * c_BorderWeight);
                m_Border[a] = m_Border[b] = true;
            }
    }

    bool IsBorder(int triangle, int a, int b)
    {
        foreach (int near in m_Around[a])
            if (m_Surface.Areas[near] != m_Surface.Areas[triangle] && Has(near, b)) return true;
        return false;
    }

    bool Has(int triangle, int point) =>
        m_Corners[triangle * 3] == point || m_Corners[triangle * 3 + 1] == point || m_Corners[triangle * 3 + 2] == point;

    void Offer(int a, int b)
    {
        if (a > b) (a, b) = (b, a);
        var sum = m_Quadrics[a];
        sum.Add(m_Quadrics[b]);
        var length = (m_Points[a] - m_Points[b]).LengthSquared();
        var middle = (m_Points[a] + m_Points[b]) * .5f;
        var point = middle;
        // With one end on a border, the edge shrinks to that end so the border stays put.
        // Otherwise the best point is taken only within one edge length of the middle, as nearly
        // parallel planes can meet far away.
        if (m_Border[a] != m_Border[b]) point = m_Border[a] ? m_Points[a] : m_Points[b];
        else if (sum.TryBest(out var best) && (best - middle).LengthSquared() <= length) point = best;
        // The length is already squared, so the added cost grows with the fourth power: 1.2e-6 for
        // an edge of .1, sixteen times that for .2. Where the surface is flat, short edges thus go
        // first. Max removes negative sums left by rounding.
        m_Queue.Enqueue((a, b, m_Version[a], m_Version[b], point), Math.Max(0, sum.At(point)) + length * length * .012);
    }

    void Collapse(int budget)
    {
        for (var i = 0; i < m_Corners.Count; i++)
        {
            int a = m_Corners[i], b = m_Corners[i % 3 == 2 ? i - 2 : i + 1];
            // Two triangles of a closed surface run along each edge in opposite directions, so
            // this takes it once.
            if (a < b) Offer(a, b);
        }
        var left = m_Gone.Length;
        while (left > budget && m_Queue.TryDequeue(out var edge, out _))
        {
            var (a, b, versionA, versionB, point) = edge;
            // Stale entries are dropped here rather than searched for in the queue. An edge
            // refused for its shape returns only when a later collapse at one of its ends offers
            // it again, so the queue can run dry above the budget.
            if (m_Version[a] != versionA || m_Version[b] != versionB || !KeepsShape(a, b, point)) continue;
            m_Points[a] = point;
            m_Quadrics[a].Add(m_Quadrics[b]);
            m_Border[a] |= m_Border[b];
            m_Version[a]++;
            m_Version[b] = -1;
            foreach (var triangle in m_Around[b])
            {
                if (Has(triangle, a))
                {
                    m_Gone[triangle] = true;
                    left--;
                    // Leaves out b, whose list is being walked: changing it here would make the
                    // loop throw.
                    for (var k = 0; k < 3; k++)
                        if (m_Corners[triangle * 3 + k] != b) m_Around[m_Corners[triangle * 3 + k]].Remove(triangle);
                    continue;
                }
                for (var k = 0; k < 3; k++)
                    if (m_Corners[triangle * 3 + k] == b) m_Corners[triangle * 3 + k] = a;
                m_Around[a].Add(triangle);
            }
            m_Around[b].Clear();
            // The point, quadric and version of a have changed, so all its edges are offered
            // afresh. Marking a first keeps it from being paired with itself.
            m_Seen[a] = ++m_Round;
            foreach (var triangle in m_Around[a])
                for (var k = 0; k < 3; k++)
                {
                    var near = m_Corners[triangle * 3 + k];
                    if (m_Seen[near] == m_Round) continue;
                    m_Seen[near] = m_Round;
                    Offer(a, near);
                }
        }
    }

    /// <summary>The surface stays one closed skin, and no triangle turns over.</summary>
    bool KeepsShape(int a, int b, Vector3 point) =>
        CountShared(a, b) == 2 && KeepsFaces(a, b, point) && KeepsFaces(b, a, point);

    int CountShared(int a, int b)
    {
        var nearA = ++m_Round;
        foreach (var triangle in m_Around[a])
            for (var k = 0; k < 3; k++) m_Seen[m_Corners[triangle * 3 + k]] = nearA;
        // The ends get a newer mark so that they are not counted, and each shared point is marked
        // again when found so that it counts once. A third shared point would mean that the
        // collapse pinches the skin together.
        m_Seen[a] = m_Seen[b] = ++m_Round;
        var shared = 0;
        foreach (var triangle in m_Around[b])
            for (var k = 0; k < 3; k++)
            {
                ref var seen = ref m_Seen[m_Corners[triangle * 3 + k]];
                if (seen != nearA) continue;
                seen = m_Round;
                shared++;
            }
        return shared;
    }

    bool KeepsFaces(int moved, int other, Vector3 to)
    {
        foreach (var triangle in m_Around[moved])
        {
            if (Has(triangle, other)) continue;
            int i = m_Corners[triangle * 3], j = m_Corners[triangle * 3 + 1], k = m_Corners[triangle * 3 + 2];
            Vector3 p = m_Points[i], q = m_Points[j], r = m_Points[k];
            var before = Vector3.Cross(q - p, r - p);
            if (i == moved) p = to;
            else if (j == moved) q = to;
            else r = to;
            var after = Vector3.Cross(q - p, r - p);
            float sizeBefore = before.Length(), sizeAfter = after.Length();
            // Refuses a turn of more than about 75 degrees, whose cosine is .25. Triangles almost
            // without area have no direction to keep.
            if (sizeBefore > 1e-7f && Vector3.Dot(before, after) < .25f * sizeBefore * sizeAfter) return false;
        }
        return true;
    }

    void Pack()
    {
        // Points are numbered as they are first used, which leaves out merged ones: a first
        // triangle of 7, 2, 9 becomes 0, 1, 2.
        var renamed = new int[m_Points.Count];
        Array.Fill(renamed, -1);
        var points = new List<Vector3>();
        var corners = new List<int>();
        var areas = new List<int>();
        for (var triangle = 0; triangle < m_Gone.Length; triangle++)
        {
            if (m_Gone[triangle]) continue;
            areas.Add(m_Surface.Areas[triangle]);
            for (var k = 0; k < 3; k++)
            {
                var point = m_Corners[triangle * 3 + k];
                if (renamed[point] < 0)
                {
                    renamed[point] = points.Count;
                    points.Add(m_Points[point]);
                }
                corners.Add(renamed[point]);
            }
        }
        m_Points.Clear();
        m_Points.AddRange(points);
        m_Corners.Clear();
        m_Corners.AddRange(corners);
        m_Surface.Areas.Clear();
        m_Surface.Areas.AddRange(areas);
    }
}
