using PawBrawl.Framework.HexGrid;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>
/// Cells of the globe laid side by side, from one in the middle outwards. Those that stay in sight keep their places, so the
/// plane goes on as far as one flies. Around a pentagon a sixth of it is left over: that gap lies behind it, seen from the middle.
/// </summary>
sealed class FlatCells
{
    /// <param name="Back">The way to the neighbour that it was laid beside.</param>
    /// <param name="BackSixth">Where on the plane that way leads, in sixths of a turn.</param>
    readonly record struct Spot(CoordIJK Place, EHexDirection Back, int BackSixth);

    Dictionary<HexCell, Spot> m_Spots = [];
    HexCell m_Middle;

    /// <summary>Where the gap comes after a pentagon's way back, in sixths of a turn counter-clockwise.</summary>
    int m_Gap;

    public CoordIJK? PlaceOf(HexCell cell) => m_Spots.TryGetValue(cell, out var spot) ? spot.Place : null;

    /// <summary>Lays out what lies within a distance of a cell, and forgets the rest.</summary>
    /// <param name="player">Whoever is on a pentagon finds land ahead of him and on his side; the gap is behind, on the other one.</param>
    public void Unfold(HexCell middle, int rings, GeoCoord player)
    {
        var start = m_Spots.GetValueOrDefault(middle, new(default, EHexDirection.I, 0));
        m_Middle = middle;
        if (middle.IsPentagon) m_Gap = DistanceTo(1) < DistanceTo(5) ? 5 : 1;
        m_Spots = new() { [middle] = start };
        var edge = new List<HexCell> { middle };
        for (; rings > 0; rings--)
        {
            var next = new List<HexCell>();
            foreach (var cell in edge)
                foreach (var (neighbor, sixth) in Around(cell))
                {
                    if (m_Spots.ContainsKey(neighbor)) continue;
                    var place = m_Spots[cell].Place + CoordIJK.Step(EHexDirection.I).Turned(sixth);
                    m_Spots.Add(neighbor, new(place, WayBack(neighbor, cell), (sixth + 3) % 6));
                    next.Add(neighbor);
                }
            edge = next;
        }

        double DistanceTo(int turn) => (middle.Neighbor(start.Back.Turned(turn)) ?? middle.Neighbor(start.Back.Turned(turn == 1 ? 2 : 4)))!.Value.Center.KmTo(player);
    }

    /// <summary>A cell's neighbours counter-clockwise, and in which sixth of a turn each lies.</summary>
    public List<(HexCell Neighbor, int Sixth)> Around(HexCell cell)
    {
        var spot = m_Spots[cell];
        int gap = !cell.IsPentagon ? 6 : cell == m_Middle ? m_Gap : 3;
        var around = new List<(HexCell, int)>(6);
        for (int turn = 0; turn < 6; turn++)
            if (cell.Neighbor(spot.Back.Turned(turn)) is { } neighbor) around.Add((neighbor, (spot.BackSixth + around.Count + (around.Count < gap ? 0 : 1)) % 6));
        return around;
    }

    static EHexDirection WayBack(HexCell from, HexCell to)
    {
        for (var way = EHexDirection.K; way < EHexDirection.IJ; way++)
            if (from.Neighbor(way) == to) return way;
        return EHexDirection.IJ;
    }
}
