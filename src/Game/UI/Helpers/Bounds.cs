using System.Numerics;

namespace PawBrawl.UI.Helpers;

/// <summary>An upright box; extents are half its size.</summary>
public readonly record struct Bounds(Vector3 Center, Vector3 Extents)
{
    public Vector3 Min => Center - Extents;
    public Vector3 Max => Center + Extents;

    /// <summary>As large as it must be to hold the point as well.</summary>
    public Bounds Including(Vector3 point)
    {
        Vector3 min = Vector3.Min(Min, point), max = Vector3.Max(Max, point);
        return new((min + max) / 2, (max - min) / 2);
    }
}
