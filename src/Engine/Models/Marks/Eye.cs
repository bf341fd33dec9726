using System.Numerics;

namespace PawBrawl.Engine.Models.Marks;

/// <summary>
/// A dark oval, the iris glowing in its lower half, a large highlight at the upper left of both eyes and a small one
/// opposite. A lid can cover its upper part.
/// </summary>
sealed class Eye : Mark
{
    public required Coat Dark { get; init; }
    public required Coat Iris { get; init; }
    public Coat? LidCoat { get; init; }

    /// <summary>Share of the eye under the lid.</summary>
    public float Lid { get; init; }

    /// <summary>A star in place of the large highlight.</summary>
    public bool Star { get; init; }

    static readonly Coat s_White = new(Vector3.One, 1, 0, ETint.None);

    public override IEnumerable<Patch> Patches(bool fine)
    {
        yield return Patch.Disc(default, Size, Dark, 0, fine ? 18 : 10, fine ? 2 : 1);
        yield return Patch.Disc(new(0, -Size.Y * .34f), Size * new Vector2(.72f, .52f), Iris, 1, fine ? 12 : 7);
        var shine = new Vector2(-Size.X * .26f, Size.Y * (.36f - .75f * Lid));
        if (Star) yield return Patch.Fan(shine, StarMark.Corners(4, Size.X * .62f, .36f, shine), s_White, 2);
        else yield return Patch.Disc(shine, Size * new Vector2(.42f, .36f), s_White, 2, fine ? 10 : 6);
        yield return Patch.Disc(new(Size.X * .34f, -Size.Y * .30f), Size * new Vector2(.2f, .17f), s_White, 2, fine ? 7 : 4);
        if (Lid <= 0 || LidCoat is not { } lid) yield break;

        // the lid follows the eye's outline above a straight edge, a little larger than the eye
        var edge = 1 - 2 * Lid;
        var corner = MathF.Acos(Math.Clamp(edge, -1, 1));
        var steps = fine ? 10 : 6;
        var outline = Enumerable.Range(0, steps + 1).Select(i =>
        {
            var angle = MathF.PI / 2 + corner * (1 - 2f * i / steps);
            return new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * Size * 1.12f;
        }).ToArray();
        yield return Patch.Fan(new(0, Size.Y * (1 + edge) / 2), outline, lid, 3);
        yield return Patch.Stroke([outline[0], new(0, outline[0].Y - Size.Y * .05f), outline[^1]], Size.Y * .16f, 0, Dark, 4);
    }

    /// <summary>A bow like a sleeping eye's, hidden a third of the eye's height below the surface. Upside down it laughs.</summary>
    public Line ClosedLid()
    {
        float half = Size.X * 1.1f, bend = Size.Y * .42f;
        return new()
        {
            On = On, Through = Through, From = From, Turn = Turn, Wrap = Wrap, Lift = -.36f * Size.Y,
            Coat = Dark with { Gloss = 0 }, TwoSided = true, Width = Size.Y * .26f, Taper = .5f, Curved = true,
            Points = [new(-half, bend * .3f), new(-half * .55f, -bend * .45f), new(0, -bend * .7f), new(half * .55f, -bend * .45f), new(half, bend * .3f)],
        };
    }
}
