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

    Vector2[] Curve(int steps) =>
        SmoothPath.Through(Array.ConvertAll(Points, point => new Vector4(point, 0, 0)), steps).ConvertAll(point => new Vector2(point.X, point.Y)).ToArray();
}
