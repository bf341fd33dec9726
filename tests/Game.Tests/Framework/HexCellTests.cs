using System.Globalization;
using PawBrawl.Framework.HexGrid;

namespace PawBrawl.Game.Tests.Framework;

/// <summary>Against answers of the H3 library for every resolution: at the poles, the date line, around pentagons and on edges between faces.</summary>
public sealed class HexCellTests
{
    static readonly string[][] s_Rows = ReadRows();

    [Fact]
    public void Places_cells_on_the_globe() => Assert.All(s_Rows, row =>
    {
        var place = Places(row[0] + " " + row[1])[0];
        var cell = Cell(row[3]);
        Assert.Equal(cell, HexCell.At(place, int.Parse(row[2])));
        Assert.Equal(cell, HexCell.At(cell.Center, cell.Resolution));
        Near(row[4], [cell.Center]);
        Assert.Equal(Number(row[5]), cell.RadiusKm, 1e-7);
        var corners = new GeoCoord[HexCell.MaxCorners];
        Near(row[7], corners[..cell.Boundary(corners)]);
        var (face, coord) = cell.FaceIJK;
        Assert.Equal(row[14], $"{face} {coord.I} {coord.J} {coord.K}");
    });

    [Fact]
    public void Knows_what_lies_around() => Assert.All(s_Rows, row =>
    {
        var cell = Cell(row[3]);
        Assert.Equal(row[6] == "1", cell.IsPentagon);
        Assert.Equal(row[6] == "1", HexCell.Pentagons(cell.Resolution).Contains(cell));
        Assert.Equal(row[8], string.Join(' ', Enumerable.Range(1, 6).Select(n => cell.Neighbor((EHexDirection)n)?.ToString() ?? "none")));
        var disk = new HexCell[HexCell.DiskSize(3)];
        var count = cell.Disk(3, disk);
        Assert.Equal(row[9], $"{count} {disk[..count].Aggregate(0UL, (all, one) => all ^ one.Index):x}");
        var other = Cell(row[10]);
        Assert.Equal(row[11], cell.LocalIJK(other) is { } place ? $"{place.I} {place.J} {place.K}" : "none");
        Assert.Equal(row[12], cell.DistanceTo(other)?.ToString() ?? "none");
        Assert.Null(HexCell.Parse(row[13]));
    });

    static HexCell Cell(string text)
    {
        var cell = HexCell.Parse(text)!.Value;
        Assert.Equal(text, cell.ToString());
        return cell;
    }

    static double Number(string text) => double.Parse(text, CultureInfo.InvariantCulture);

    static GeoCoord[] Places(string text) =>
        [.. text.Split(' ').Select(Number).Chunk(2).Select(pair => new GeoCoord(pair[0], pair[1]))];

    static void Near(string expected, GeoCoord[] places)
    {
        var all = Places(expected);
        Assert.Equal(all.Length, places.Length);
        for (var n = 0; n < all.Length; n++) Assert.Equal(0, all[n].KmTo(places[n]), 1e-7);
    }

    static string[][] ReadRows()
    {
        using var file = new StreamReader(typeof(HexCellTests).Assembly.GetManifestResourceStream("HexGrid.csv")!);
        return [.. file.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).Skip(1).Select(line => line.Split(','))];
    }
}
