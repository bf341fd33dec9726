using System.Numerics;

namespace PawBrawl.Netplay;

/// <summary>Values between two snapshots.</summary>
static class Blend
{
    /// <summary>Farther apart than this, an object was put elsewhere and did not go there.</summary>
    const float c_Jump = 3;

    public static Vector3 Line(Vector3 a, Vector3 b, float between)
    {
        if (Vector3.DistanceSquared(a, b) > c_Jump * c_Jump) return between < 1 ? a : b;
        return Vector3.Lerp(a, b, between);
    }
}
