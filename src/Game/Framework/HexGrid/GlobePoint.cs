namespace PawBrawl.Framework.HexGrid;

/// <summary>A direction from the middle of the globe, of any length: z leads to the north pole, x to latitude and longitude 0.</summary>
readonly record struct GlobePoint(double X, double Y, double Z)
{
    public GeoCoord Ground => GeoCoord.FromRadians(Math.Atan2(Z, Math.Sqrt(X * X + Y * Y)), Math.Atan2(Y, X));

    public static GlobePoint At(GeoCoord ground)
    {
        var (z, level) = Math.SinCos(double.DegreesToRadians(ground.Latitude));
        var (y, x) = Math.SinCos(double.DegreesToRadians(ground.Longitude));
        return new(x * level, y * level, z);
    }

    public double Dot(GlobePoint other) => X * other.X + Y * other.Y + Z * other.Z;
    public GlobePoint Cross(GlobePoint other) => new(Y * other.Z - Z * other.Y, Z * other.X - X * other.Z, X * other.Y - Y * other.X);

    public static GlobePoint operator +(GlobePoint a, GlobePoint b) => new(a.X + b.X, a.Y + b.Y, a.Z + b.Z);
    public static GlobePoint operator *(GlobePoint a, double length) => new(a.X * length, a.Y * length, a.Z * length);
}
