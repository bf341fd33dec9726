using System.Runtime.InteropServices;

namespace PawBrawl.Framework.HexGrid;

public readonly partial record struct HexCell
{
    /// <summary>Room for the cells within a distance.</summary>
    public static int DiskSize(int distance) => 1 + 3 * distance * (distance + 1);

    /// <summary>Writes the cells within a distance, this one first and the farthest last.</summary>
    /// <returns>How many were written: <see cref="DiskSize"/>, or fewer around a pentagon.</returns>
    public int Disk(int distance, Span<HexCell> cells)
    {
        var indexes = MemoryMarshal.Cast<HexCell, ulong>(cells);
        cells[0] = this;
        var (before, ring, count) = (0, 0, 1);
        for (; distance > 0; distance--)
        {
            var end = count;
            for (var n = ring; n < end; n++)
                for (var direction = EHexDirection.K; direction <= EHexDirection.IJ; direction++)
                    if (cells[n].Neighbor(direction) is { } next && !indexes[before..count].Contains(next.Index)) cells[count++] = next;
            (before, ring) = (ring, end);
        }
        return count;
    }

    /// <summary>The next cell in a direction of the base cell's grid; none from a pentagon towards K.</summary>
    public HexCell? Neighbor(EHexDirection direction)
    {
        if (direction == EHexDirection.K && IsPentagon) return null;
        var moved = this;
        var step = CoordIJK.Step(direction);
        for (var level = Resolution; level > 0 && step != default; level--)
        {
            // A step may lead out of the next larger cell, and so be a step between those as well.
            var place = CoordIJK.Step(Digit(level)) + step;
            step = place.Coarser(level);
            moved = moved.WithDigit(level, (place - step.Finer(level)).Direction);
        }
        return step == default ? moved.OverGap(Sixth) : moved.Leave(step.Direction);
    }

    /// <summary>Steps to another cell, where <see cref="LocalIJK"/> has a place for it.</summary>
    public int? DistanceTo(HexCell cell) => LocalIJK(this) is { } here && LocalIJK(cell) is { } there ? here.DistanceTo(there) : null;

    /// <summary>The place of another cell in the grid of this one's base cell, counted from that one's centre.</summary>
    /// <returns>None for a cell of another resolution, beyond the neighbouring base cells or too far around a pentagon.</returns>
    public CoordIJK? LocalIJK(HexCell cell)
    {
        if (cell.Resolution != Resolution) return null;
        if (BaseCells.DirectionTo(BaseCell, cell.BaseCell) is not { } there || BaseCells.DirectionTo(cell.BaseCell, BaseCell) is not { } back) return null;
        var start = CoordIJK.Step(there);
        var turn = there == EHexDirection.Center ? 0 : back.SixthsTo(there) + 3;
        // What touches across the gap of a pentagon is not laid out side by side. It has to turn: seen from within the pentagon
        // all of the other base cell, seen from outside only the pentagon's part.
        if (BaseCells.IsPentagon(BaseCell))
            return Closing(Sixth, there == EHexDirection.Center ? cell.Sixth : there) is { } all ? cell.Turned(turn).Offset(start).Turned(all) : null;
        if (BaseCells.IsPentagon(cell.BaseCell))
            return Closing(back, cell.Sixth) is { } own ? cell.Turned(turn + own).Offset(start) : null;
        return cell.Turned(turn).Offset(start);
    }

    /// <summary>How many sixths one part of a pentagon must turn to lie flat beside another part; none where they do not touch.</summary>
    static int? Closing(EHexDirection still, EHexDirection turning)
    {
        if (still == EHexDirection.Center || turning == EHexDirection.Center) return 0;
        // Counted from the gap on: IK, I, IJ, J and JK, which touches IK again.
        return (EHexDirection.IK.SixthsTo(turning) - EHexDirection.IK.SixthsTo(still)) switch
        {
            >= -1 and <= 1 => 0,
            4 => 1,
            -4 => 5,
            _ => null,
        };
    }

    /// <summary>Goes over to the next base cell, whose grid may be turned against this one's.</summary>
    HexCell Leave(EHexDirection direction)
    {
        if (direction == EHexDirection.K && BaseCells.IsPentagon(BaseCell)) return Turned(1).Leave(EHexDirection.IK);
        var next = BaseCells.Neighbor(BaseCell, direction);
        var back = BaseCells.DirectionTo(next, BaseCell)!.Value;
        return WithBaseCell(next).Turned(direction.SixthsTo(back) + 3).OverGap(back);
    }

    /// <summary>What came into a pentagon's missing part, K, goes on to the one behind it.</summary>
    HexCell OverGap(EHexDirection from) =>
        BaseCells.IsPentagon(BaseCell) && Sixth == EHexDirection.K ? Turned(from == EHexDirection.JK ? 1 : 5) : this;
}
