using System.Numerics;

namespace PawBrawl.UI.Helpers;

/// <summary>Waits for its first user.</summary>
public static class BoundsHelper
{
    /// <summary>From an object's own space to the world: the smallest upright box around the turned one.</summary>
    public static Bounds TransformBounds(this SceneObject point, Bounds bounds) => Around(bounds, point.ToWorld);

    public static Bounds InverseTransformBounds(this SceneObject point, Bounds bounds) => Around(bounds, point.ToLocal);

    /// <summary>The eight corners, x changing last, from the lowest to the highest.</summary>
    /// <param name="includePosition">Without it they are measured from the centre.</param>
    public static List<Vector3> GetCorners(this Bounds bounds, bool includePosition = true)
    {
        var corners = new List<Vector3>(8);
        for (int i = 0; i < 8; i++)
        {
            var side = new Vector3(i < 4 ? -1 : 1, i % 4 < 2 ? -1 : 1, i % 2 < 1 ? -1 : 1);
            corners.Add((includePosition ? bounds.Center : Vector3.Zero) + Times(bounds.Extents, side));
        }
        return corners;
    }

    public static Vector3 Times(this Vector3 a, Vector3 b) => a * b;

    static Bounds Around(Bounds bounds, Func<Vector3, Vector3> map)
    {
        var result = new Bounds(map(bounds.Center), Vector3.Zero);
        foreach (var corner in bounds.GetCorners()) result = result.Including(map(corner));
        return result;
    }
}
