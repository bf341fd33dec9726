using System.Numerics;

namespace PawBrawl.Engine.Models.Shapes;

enum EShapeUse
{
    Add,
    Cut,

    /// <summary>Gives colour to what lies inside, without changing the form.</summary>
    Paint,
}

/// <summary>A simple form that knows how far any point is from its surface (negative inside).</summary>
abstract class Shape
{
    public EShapeUse Use { get; init; }

    /// <summary>Width of the fillet where it melts into the shapes before it.</summary>
    public float Blend { get; set; } = .06f;

    /// <summary>Half width over which its colour fades in; 0 is a sharp border that the mesh follows.</summary>
    public float Soft { get; init; }

    public Coat Coat { get; init; }
    public int Bone { get; set; }

    public abstract float Distance(Vector3 point);

    /// <summary>A ball around the whole shape: centre and radius.</summary>
    public abstract Vector4 Around { get; }

    public abstract (Vector3 Min, Vector3 Max) Bounds { get; }

    /// <summary>The same shape on the other side of the body.</summary>
    public Shape Mirrored()
    {
        var copy = (Shape)MemberwiseClone();
        copy.Mirror();
        return copy;
    }

    /// <summary>The same shape, nowhere thinner than a radius: a coarse grid still finds its tips.</summary>
    public Shape Thickened(float radius)
    {
        var copy = (Shape)MemberwiseClone();
        copy.Thicken(radius);
        return copy;
    }

    protected abstract void Mirror();
    protected abstract void Thicken(float radius);

    protected static Vector3 OtherSide(Vector3 v) => v with { X = -v.X };
}
