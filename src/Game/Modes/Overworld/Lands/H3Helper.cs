using System.Numerics;
using PawBrawl.Framework.HexGrid;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>
/// Where the cells of the globe lie on the map. Seen from above, the map's x runs to the left, as everywhere in the world.
/// Without an origin all places are zero.
/// </summary>
public static class H3Helper
{
    /// <summary>From one land's centre to the next.</summary>
    public const float c_HexRatio = 0.8660254f;

    /// <summary>Degrees to the north by which its direction is found.</summary>
    const double c_North = 0.000001;

    static FlatCells? s_Cells;
    static GroundFan? s_Ground;

    /// <summary>The cell that the player is in.</summary>
    public static HexCell? OriginIndex { get; private set; }

    /// <summary>The cell at the plane's zero.</summary>
    public static HexCell? MasterOriginIndex { get; private set; }

    /// <summary>The next origin begins a new plane.</summary>
    public static void Reset() => (OriginIndex, MasterOriginIndex, s_Cells, s_Ground) = (null, null, null, null);

    /// <param name="player">Where in the cell he is.</param>
    /// <param name="relocateToOriginLand">Begins a new plane around the cell, as it also does when it was not in sight before.</param>
    /// <param name="rings">How far from the origin cells have a place.</param>
    public static void Init(HexCell origin, GeoCoord player, bool relocateToOriginLand, int rings)
    {
        if (relocateToOriginLand || s_Cells?.PlaceOf(origin) == null) (MasterOriginIndex, s_Cells) = (origin, new());
        OriginIndex = origin;
        s_Cells.Unfold(origin, rings, player);
        var here = s_Cells.PlaceOf(origin)!.Value;
        s_Ground = new(origin, [.. s_Cells.Around(origin).Select(n =>
        {
            var (x, y) = (s_Cells.PlaceOf(n.Neighbor)!.Value - here).ToHex2D();
            return (n.Neighbor, x, y);
        })]);
    }

    /// <summary>Steps from the master's cell; none for a cell that has no place.</summary>
    public static CoordIJK? GetCellLocalIJKCoord(HexCell cell) => s_Cells?.PlaceOf(cell);

    public static Vector3 GetLandCoord(HexCell cell) => GetCellLocalIJKCoord(cell) is { } place ? ToSceneVector(place.ToHex2D()) : Vector3.Zero;

    public static Vector3 GPSToOverworldPos(double latitude, double longitude) =>
        s_Ground == null ? Vector3.Zero : GetLandCoord(OriginIndex!.Value) + ToSceneVector(s_Ground.ToPlane(new(latitude, longitude)));

    /// <summary>The plane's direction of north, where the origin is.</summary>
    public static Vector3 CompasToOverworldUp()
    {
        if (s_Ground == null) return Vector3.UnitZ;
        var center = OriginIndex!.Value.Center;
        var (x, y) = s_Ground.ToPlane(center with { Latitude = center.Latitude + c_North });
        double length = Math.Sqrt(x * x + y * y);
        return Vector3.Normalize(ToSceneVector((x / length, y / length)));
    }

    /// <summary>The plane's direction of a compass heading: 0 is north, 90 east.</summary>
    public static Vector3 CompasToOverworldDir(float angle) => Vector3.Transform(CompasToOverworldUp(), Angles.ToRotation(0, -angle, 0));

    /// <summary>The heading that leads in a direction of the plane.</summary>
    public static float OverworldDirToCompas(Vector2 direction)
    {
        var up = CompasToOverworldUp();
        return (MathF.Atan2(up.X, up.Z) - MathF.Atan2(direction.X, direction.Y)) * Angles.ToDegrees;
    }

    /// <summary>How far a way on the plane leads north and east from a place, in degrees.</summary>
    public static (double Latitude, double Longitude) SceneDirToGeoDir(Vector2 direction, double latitude, double longitude)
    {
        if (s_Ground == null) return (0, 0);
        var (x, y) = s_Ground.ToPlane(new(latitude, longitude));
        var to = s_Ground.ToGlobe(x - direction.X / c_HexRatio, y + direction.Y / c_HexRatio);
        // The short way around the globe.
        return (to.Latitude - latitude, Math.IEEERemainder(to.Longitude - longitude, 360));
    }

    static Vector3 ToSceneVector((double X, double Y) hex) => new((float)-hex.X * c_HexRatio, 0, (float)hex.Y * c_HexRatio);
}
