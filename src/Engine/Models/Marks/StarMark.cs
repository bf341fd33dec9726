using System.Numerics;

namespace PawBrawl.Engine.Models.Marks;

/// <summary>A star with any number of points; with two it is a slit, with three a tooth.</summary>
sealed class StarMark : Mark
{
    public required Coat Coat { get; init; }
    public int Points { get; init; } = 5;

    /// <summary>Inner radius as a share of the outer.</summary>
    public float Inner { get; init; } = .5f;

    public override IEnumerable<Patch> Patches(bool fine) =>
        [Patch.Fan(default, Corners(Points, 1, Inner, default).Select(corner => corner * Size).ToArray(), Coat, 0, fine ? 4 : 2)];

    public static Vector2[] Corners(int count, float radius, float inner, Vector2 middle) =>
        Enumerable.Range(0, count * 2).Select(i =>
        {
            var (sin, cos) = MathF.SinCos(MathF.PI / 2 + i * MathF.PI / count);
            return middle + new Vector2(cos, sin) * radius * (i % 2 == 0 ? 1 : inner);
        }).ToArray();
}
