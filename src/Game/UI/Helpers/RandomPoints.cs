using System.Numerics;

namespace PawBrawl.UI.Helpers;

static class RandomPoints
{
    /// <summary>Anywhere in a circle of radius 1.</summary>
    public static Vector2 InDisc()
    {
        var (sin, cos) = MathF.SinCos(Lehmer.Range(0, 2 * MathF.PI));
        return new Vector2(cos, sin) * MathF.Sqrt(Lehmer.Range(0f, 1f));
    }
}
