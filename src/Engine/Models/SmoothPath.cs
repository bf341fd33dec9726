/*
 * Runs a Catmull-Rom spline through the points, smoothing W just like the position.
 */
using System.Numerics;

namespace PawBrawl.Engine.Models;

static class SmoothPath
{
    /// <summary>A curve through all points, with some steps from each to the next.</summary>
    public static List<Vector4> Through(IReadOnlyList<Vector4> points, int steps)
    {
        var smooth = new List<Vector4>();
        for (var i = 0; i + 1 < points.Count; i++)
        {
            // At the ends the missing neighbour is the end point itself.
            Vector4 a = points[Math.Max(i - 1, 0)], b = points[i], c = points[i + 1], d = points[Math.Min(i + 2, points.Count - 1)];
            for (var step = 0; step < steps; step++)
            {
                var t = step / (float)steps;
                smooth.Add(.5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t));
            }
        }
        // Spans leave out their own end, so 4 points with 3 steps give 3 * 3 + 1 = 10.
        smooth.Add(points[^1]);
        return smooth;
    }
}
