using System.Numerics;

namespace PawBrawl.Engine.Models.Marks;

/// <summary>A pen stroke through points, curved or with corners: mouths, brows, seams, cracks, patterns.</summary>
sealed class Line : Mark
{
    public required Vector2[] Points { get; set; }
    public required Coat Coat { get; init; }
    public float Width { get; init; }

    /// <summary>How much thinner it ends than it is in its middle.</summary>
    public float Taper { get; init; }

    /// <summary>Points are joined by a smooth curve.</summary>
    public bool Curved { get; init; }

    public override IEnumerable<Patch> Patches(bool fine) =>
        [Patch.Stroke(Curved ? Curve(fine ? 5 : Points.Length > 4 ? 1 : 2) : Points, Width, Taper, Coat, 0)];

    protected override void Flip() => Points = Array.ConvertAll(Points, point => point with { X = -point.X });

    Vector2[] Curve(int steps)
    {
        var curve = new List<Vector2>();
        for (var i = 0; i + 1 < Points.Length; i++)
        {
            var before = Points[Math.Max(i - 1, 0)];
            var after = Points[Math.Min(i + 2, Points.Length - 1)];
            for (var step = 0; step < steps; step++)
                curve.Add(Between(before, Points[i], Points[i + 1], after, step / (float)steps));
        }
        curve.Add(Points[^1]);
        return [.. curve];
    }

    static Vector2 Between(Vector2 a, Vector2 b, Vector2 c, Vector2 d, float t) =>
        .5f * (2 * b + (c - a) * t + (2 * a - 5 * b + 4 * c - d) * t * t + (3 * b - a - 3 * c + d) * t * t * t);
}
