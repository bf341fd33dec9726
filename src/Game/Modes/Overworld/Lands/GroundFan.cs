using PawBrawl.Framework.HexGrid;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>
/// Translates between the globe and the plane around one cell, by the triangles between its centre and those of its neighbours.
/// The next cell has the same triangles along their border, so nothing jumps in between: neither at a pole nor at the date line.
/// </summary>
sealed class GroundFan
{
    readonly GlobePoint[] m_Globe, m_Plane;

    /// <param name="neighbors">Counter-clockwise, with their places on the plane as seen from the centre.</param>
    public GroundFan(HexCell center, IReadOnlyList<(HexCell Cell, double X, double Y)> neighbors)
    {
        m_Globe = [GlobePoint.At(center.Center), .. neighbors.Select(n => GlobePoint.At(n.Cell.Center))];
        m_Plane = [new(0, 0, 1), .. neighbors.Select(n => new GlobePoint(n.X, n.Y, 1))];
    }

    /// <summary>Seen from the centre.</summary>
    public (double X, double Y) ToPlane(GeoCoord place)
    {
        var point = Carry(GlobePoint.At(place), m_Globe, m_Plane);
        return (point.X, point.Y);
    }

    public GeoCoord ToGlobe(double x, double y) => Carry(new(x, y, 1), m_Plane, m_Globe).Ground;

    /// <summary>Takes a point over with the triangle that it lies in; one outside of all goes with the nearest.</summary>
    static GlobePoint Carry(GlobePoint point, GlobePoint[] from, GlobePoint[] to)
    {
        var (best, carried) = (double.NegativeInfinity, default(GlobePoint));
        for (int i = 1; i < from.Length; i++)
        {
            int next = i % (from.Length - 1) + 1;
            double center = point.Dot(from[i].Cross(from[next])), one = point.Dot(from[next].Cross(from[0])), other = point.Dot(from[0].Cross(from[i]));
            double all = center + one + other, least = Math.Min(center, Math.Min(one, other)) / all;
            if (least <= best) continue;
            best = least;
            carried = to[0] * (center / all) + to[i] * (one / all) + to[next] * (other / all);
        }
        return carried;
    }
}
