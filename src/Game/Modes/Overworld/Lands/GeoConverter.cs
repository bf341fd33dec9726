using System.Numerics;
using PawBrawl.Framework.HexGrid;

namespace PawBrawl.Modes.Overworld.Lands;

/// <summary>Places on the earth as points in space and on a world map, in metres.</summary>
public static class GeoConverter
{
    public const float EarthRadius = 6378137;

    const double c_HalfCircumference = 20037508;

    /// <summary>On a map whose north lies along z.</summary>
    public static Vector3 LatLonToMeters(double latitude, double longitude) => new(
        (float)(longitude * c_HalfCircumference / 180), 0,
        (float)(Math.Log(Math.Tan((90 + latitude) * Math.PI / 360)) / Math.PI * c_HalfCircumference));

    public static Vector3 ToSceneVector(GeoCoord geoCoord) => LatLonToMeters(geoCoord.Latitude, geoCoord.Longitude);

    /// <summary>The north pole is up.</summary>
    public static Vector3 GeoToWorldGlobePosition(GeoCoord place, float radius)
    {
        var (north, level) = MathF.SinCos((float)place.Latitude * Angles.ToRadians);
        var (east, ahead) = MathF.SinCos((float)place.Longitude * Angles.ToRadians);
        return new Vector3(level * ahead, north, level * east) * radius;
    }

    public static GeoCoord GeoFromGlobePosition(Vector3 point, float radius) =>
        new(MathF.Asin(point.Y / radius) * Angles.ToDegrees, MathF.Atan2(point.Z, point.X) * Angles.ToDegrees);
}
