using System.Globalization;
using System.Numerics;

namespace PawBrawl.Framework.HexGrid;

/// <summary>A cell of the H3 grid, which covers the earth with hexagons and twelve pentagons.</summary>
/// <param name="Index">Its name: a resolution, one of 122 base cells, and a digit for each resolution from 1 on, which is the
/// direction in which the cell lies within the next larger one.</param>
public readonly partial record struct HexCell(ulong Index)
{
    public const int MaxResolution = 15;

    const ulong c_Cell = 1UL << 59;
    const ulong c_Digits = (1UL << 3 * MaxResolution) - 1;
    const ulong c_Ones = c_Digits / 7;

    HexCell(int baseCell, int resolution) : this(c_Cell | (ulong)resolution << 52 | (ulong)baseCell << 45 | Unused(resolution)) { }

    /// <summary>0 for the largest cells, 15 for the smallest.</summary>
    public int Resolution => (int)(Index >> 52 & 0xF);

    /// <summary>Whether the cell has five corners, and no neighbour towards K.</summary>
    public bool IsPentagon => BaseCells.IsPentagon(BaseCell) && Sixth == EHexDirection.Center;

    /// <summary>Whether the index names a cell at all; the default does not.</summary>
    public bool IsValid =>
        Index >> 56 == c_Cell >> 56 && BaseCell < BaseCells.Count
        && (Index & Index >> 1 & Index >> 2 & c_Ones) == (Unused(Resolution) & c_Ones)
        && !(BaseCells.IsPentagon(BaseCell) && Sixth == EHexDirection.K);

    int BaseCell => (int)(Index >> 45 & 0x7F);

    /// <summary>The part of the base cell that the cell belongs to: its first digit other than 0.</summary>
    EHexDirection Sixth
    {
        get
        {
            var digits = (Index & c_Digits) >> 3 * (MaxResolution - Resolution);
            return (EHexDirection)(digits >> BitOperations.Log2(digits) / 3 * 3);
        }
    }

    /// <summary>The twelve pentagons of a resolution.</summary>
    public static HexCell[] Pentagons(int resolution) =>
        [.. Enumerable.Range(0, BaseCells.Count).Where(BaseCells.IsPentagon).Select(cell => new HexCell(cell, resolution))];

    /// <summary>From the index as hexadecimal text; none for anything that names no cell.</summary>
    public static HexCell? Parse(string? text) =>
        ulong.TryParse(text, NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture, out var index)
        && new HexCell(index) is { IsValid: true } cell ? cell : null;

    public override string ToString() => Index.ToString("x", CultureInfo.InvariantCulture);

    /// <summary>The digits beyond a resolution: all are 7.</summary>
    static ulong Unused(int resolution) => (1UL << 3 * (MaxResolution - resolution)) - 1;

    EHexDirection Digit(int resolution) => (EHexDirection)(Index >> 3 * (MaxResolution - resolution) & 7);

    HexCell WithDigit(int resolution, EHexDirection digit)
    {
        var shift = 3 * (MaxResolution - resolution);
        return new(Index & ~(7UL << shift) | (ulong)digit << shift);
    }

    HexCell WithBaseCell(int cell) => new(Index & ~(0x7FUL << 45) | (ulong)cell << 45);

    /// <summary>The cell reached by turning counter-clockwise about the base cell's centre.</summary>
    HexCell Turned(int sixths)
    {
        ulong i = Index >> 2 & c_Ones, j = Index >> 1 & c_Ones, k = Index & c_Ones;
        // All digits at once: I becomes IJ, IJ becomes J, and so on around.
        for (var n = sixths % 6; n > 0; n--) (i, j, k) = (~j & (i | k), ~k & (i | j), ~i & (j | k));
        return new(Index & ~c_Digits | i << 2 | j << 1 | k | Unused(Resolution));
    }
}
