using System.Numerics;

namespace PawBrawl.Engine.Models.Marks;

/// <summary>A flat drawing pressed onto the sculpted surface: eyes, mouths, cheeks, spots.</summary>
abstract class Mark
{
    /// <summary>The surface it lies on.</summary>
    public required ShapeGroup On { get; init; }
    public int Bone { get; set; }

    /// <summary>Its middle is where a ray from the direction <see cref="From"/> through this point meets the surface.</summary>
    public Vector3 Through { get; set; }
    public Vector3 From { get; set; } = Vector3.UnitZ;

    /// <summary>Turn in radians, anticlockwise.</summary>
    public float Turn { get; set; }

    /// <summary>Distance from the surface.</summary>
    public float Lift { get; init; } = .006f;

    /// <summary>How far its middle stands out.</summary>
    public float Bulge { get; init; }

    /// <summary>0 keeps it facing <see cref="From"/>, 1 lays it flat on the surface.</summary>
    public float Wrap { get; init; } = .55f;

    /// <summary>Drawn from behind as well: a clip may turn it over.</summary>
    public bool TwoSided { get; init; }

    /// <summary>Half its width and height.</summary>
    public Vector2 Size { get; init; }

    public abstract IEnumerable<Patch> Patches(bool fine);

    public Mark Mirrored(int bone)
    {
        var copy = (Mark)MemberwiseClone();
        copy.Through = Through with { X = -Through.X };
        copy.From = From with { X = -From.X };
        copy.Turn = -Turn;
        copy.Bone = bone;
        copy.Flip();
        return copy;
    }

    /// <summary>For marks whose two sides differ.</summary>
    protected virtual void Flip() { }

    /// <summary>The point of the surface under the mark's middle, and the direction that the mark faces.</summary>
    public (Vector3 Point, Vector3 Facing) Seat()
    {
        var point = March(Through + From * 2.2f, From, 3.5f);
        return (point, Vector3.Normalize(Vector3.Lerp(From, On.Normal(point, .03f), Wrap)));
    }

    /// <summary>Walks against a direction until the surface is met.</summary>
    public Vector3 March(Vector3 point, Vector3 from, float longest)
    {
        for (float walked = 0; walked < longest;)
        {
            var distance = On.Distance(point);
            if (MathF.Abs(distance) < .0006f) break;
            var step = Math.Clamp(distance * .8f, -.02f, .2f);
            point -= from * step;
            walked += MathF.Abs(step);
        }
        return point;
    }
}
