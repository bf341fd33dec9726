using System.Globalization;
using System.Numerics;
using System.Text;
using PawBrawl.Engine.Interface;
using PawBrawl.Framework.HexGrid;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>Shows developers how the cells really lie on the earth, beside the even hexagons that stand for them.</summary>
public static class CellNotes
{
    const float c_Thickness = 3, c_UnitsPerPixel = 0.005f, c_Height = 0.12f;

    static readonly Color s_Red = Color.Parse("FF3030");

    /// <summary>Draws the outlines of the cells around a place, as on a world map, flat over the land there. They stay until the object goes.</summary>
    public static SceneObject ShowWireframeOfSurroundingCells(double latitude, double longitude, int resolution, int neighbourDist)
    {
        var origin = HexCell.At(new(latitude, longitude), resolution);
        var center = GeoConverter.ToSceneVector(origin.Center);
        var lines = new SceneObject("Cells");
        lines.Add<Canvas>().Kind = ECanvas.World;
        // Flat on the ground, read from above with north up.
        lines.Place(H3Helper.GetLandCoord(origin) + new Vector3(0, c_Height, 0), Angles.Facing(H3Helper.CompasToOverworldUp()) * Angles.ToRotation(90, 180, 0));
        var disk = new HexCell[HexCell.DiskSize(neighbourDist)];
        // A cell is as wide as a land.
        float scale = H3Helper.c_HexRatio / (c_UnitsPerPixel * WidthOf(origin));
        lines.LocalScale = new(c_UnitsPerPixel);
        foreach (var cell in disk[..origin.Disk(neighbourDist, disk)]) ShowWireframeCellPolygon(lines, cell, center, scale);
        return lines;
    }

    /// <summary>Logs where a cell has its corners.</summary>
    public static void LogCellPolygon(HexCell cell)
    {
        var text = new StringBuilder($"Polygon of cell {cell}\n");
        foreach (var corner in CornersOf(cell)) text.AppendLine(CultureInfo.InvariantCulture, $"{corner.Latitude}, {corner.Longitude}");
        TQLog.Info(text.ToString());
    }

    /// <summary>Logs where the cells with five sides are.</summary>
    public static void PrintAllPentagons(int resolution)
    {
        var text = new StringBuilder("Pentagons:\n");
        foreach (var cell in HexCell.Pentagons(resolution)) text.Append(CultureInfo.InvariantCulture, $"{cell} : ({cell.Center.Latitude}, {cell.Center.Longitude})\n");
        TQLog.Info(text.ToString());
    }

    static void ShowWireframeCellPolygon(SceneObject lines, HexCell cell, Vector3 centerPos, float scale)
    {
        var points = CornersOf(cell).Select(corner => (GeoConverter.ToSceneVector(corner) - centerPos).XZ() * new Vector2(-scale, scale)).ToList();
        var outline = new SceneObject(cell.ToString());
        outline.SetParent(lines, keepWorld: false);
        outline.Add<Area>();
        var line = outline.Add<Polyline>();
        (line.Points, line.Thickness, line.Color) = ([.. points, points[0]], c_Thickness, s_Red);
    }

    static GeoCoord[] CornersOf(HexCell cell)
    {
        var corners = new GeoCoord[HexCell.MaxCorners];
        return corners[..cell.Boundary(corners)];
    }

    /// <summary>On the world map, where the far north is drawn larger.</summary>
    static float WidthOf(HexCell cell)
    {
        var corners = CornersOf(cell).Select(static corner => GeoConverter.ToSceneVector(corner).X).ToList();
        return corners.Max() - corners.Min();
    }
}
