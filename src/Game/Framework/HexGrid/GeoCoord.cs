namespace PawBrawl.Framework.HexGrid;

/// <summary>A place on the globe in degrees, north and east positive.</summary>
public readonly record struct GeoCoord(double Latitude, double Longitude)
{
    const double c_EarthRadiusKm = 6371.007180918475;

    public static GeoCoord FromRadians(double latitude, double longitude) =>
        new(double.RadiansToDegrees(latitude), double.RadiansToDegrees(longitude));

    /// <summary>Along the ground of a round earth.</summary>
    public double KmTo(GeoCoord other)
    {
        double north = HalfSine(other.Latitude - Latitude), east = HalfSine(other.Longitude - Longitude);
        var level = Math.Cos(double.DegreesToRadians(Latitude)) * Math.Cos(double.DegreesToRadians(other.Latitude));
        return 2 * c_EarthRadiusKm * Math.Asin(Math.Sqrt(north * north + level * east * east));
    }

    static double HalfSine(double degrees) => Math.Sin(double.DegreesToRadians(degrees) / 2);
}
