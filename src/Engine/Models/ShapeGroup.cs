using System.Numerics;
using System.Runtime.CompilerServices;
using PawBrawl.Engine.Models.Shapes;

namespace PawBrawl.Engine.Models;

/// <summary>Shapes that melt into each other. Between two groups there is always a hard crease.</summary>
sealed class ShapeGroup
{
    public required string Name { get; init; }

    /// <summary>Grid size relative to the model's: below 1 for thin parts.</summary>
    public float Detail { get; init; } = 1;

    /// <summary>More than 1 gives the group more triangles than its surface earns.</summary>
    public float Share { get; init; } = 1;

    /// <summary>The piece it belongs to; "" is the model itself.</summary>
    public string Piece { get; init; } = "";

    /// <summary>Only casts corner shade onto the others and is never drawn.</summary>
    public bool Ghost { get; init; }

    public List<Shape> Shapes { get; } = [];

    Shape[] m_Form = [];
    Vector4[] m_Around = [];
    Coat[] m_Coats = [];
    int[] m_CoatOf = [];

    /// <summary>To be called when all shapes are in.</summary>
    public void Seal()
    {
        m_Form = Shapes.Where(shape => shape.Use != EShapeUse.Paint).ToArray();
        m_Around = Array.ConvertAll(m_Form, shape => shape.Around);
        m_Coats = Shapes.Select(shape => shape.Coat).Distinct().ToArray();
        m_CoatOf = Shapes.Select(shape => Array.IndexOf(m_Coats, shape.Coat)).ToArray();
    }

    /// <summary>The same form, nowhere thinner than a radius.</summary>
    public ShapeGroup Thickened(float radius)
    {
        var copy = new ShapeGroup { Name = Name };
        copy.Shapes.AddRange(Shapes.Select(shape => shape.Use == EShapeUse.Add ? shape.Thickened(radius) : shape));
        copy.Seal();
        return copy;
    }

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public float Distance(Vector3 point)
    {
        var distance = 1e3f;
        for (var i = 0; i < m_Form.Length; i++)
        {
            var shape = m_Form[i];
            var around = m_Around[i];
            var cut = shape.Use == EShapeUse.Cut;
            if (i > 0)
            {
                // shapes too far away to change anything are skipped
                var reach = (cut ? -distance : distance) + shape.Blend * 1.4f + .02f + around.W;
                if (reach < 0 || Vector3.DistanceSquared(point, new(around.X, around.Y, around.Z)) > reach * reach) continue;
            }

            var other = shape.Distance(point);
            if (cut) other = -other;
            var melt = MathF.Max(shape.Blend - MathF.Abs(distance - other), 0) / shape.Blend;
            melt *= melt * shape.Blend * .25f;
            distance = cut ? MathF.Max(distance, other) + melt : MathF.Min(distance, other) - melt;
        }
        return distance;
    }

    public Vector3 Normal(Vector3 point, float step)
    {
        Vector3 a = new(1, -1, -1), b = new(-1, -1, 1), c = new(-1, 1, -1), d = new(1, 1, 1);
        var sum = a * Distance(point + a * step) + b * Distance(point + b * step)
            + c * Distance(point + c * step) + d * Distance(point + d * step);
        var length = sum.Length();
        return length > 1e-9f ? sum / length : Vector3.UnitY;
    }

    /// <summary>Moves a point along the field onto the surface.</summary>
    public Vector3 Snap(Vector3 point, int rounds)
    {
        const float c_Step = .004f, c_Longest = .03f;
        for (var i = 0; i < rounds; i++)
        {
            var distance = Distance(point);
            var slope = new Vector3(
                Distance(point + new Vector3(c_Step, 0, 0)) - distance,
                Distance(point + new Vector3(0, c_Step, 0)) - distance,
                Distance(point + new Vector3(0, 0, c_Step)) - distance) / c_Step;
            var steep = slope.LengthSquared();
            if (steep < .04f) break;
            var move = slope * (distance / steep);
            if (move.Length() > c_Longest) move *= c_Longest / move.Length();
            point -= move;
        }
        return point;
    }

    /// <summary>
    /// The area a point belongs to: the last sharp coat that covers it. Areas meet in sharp borders, soft coats only
    /// blend inside of them.
    /// </summary>
    public int Area(Vector3 point) => Paint(point, -1, out _);

    /// <summary>The look of a point that is known to belong to an area, though it may lie on the border.</summary>
    public Coat Paint(Vector3 point, int area)
    {
        if (Paint(point, area, out var coat) == area) return coat;
        return m_Coats[area];
    }

    int Paint(Vector3 point, int wanted, out Coat coat)
    {
        const float c_Doubt = .03f;
        var area = 0;
        var distance = 1e3f;
        coat = m_Coats[0];
        for (var i = 0; i < m_CoatOf.Length; i++)
        {
            var shape = Shapes[i];
            if (shape.Use == EShapeUse.Cut) continue;
            var other = shape.Distance(point);
            var lead = shape.Use == EShapeUse.Paint ? -other : distance - other;
            if (shape.Use == EShapeUse.Add) distance = MathF.Min(distance, other);
            if (shape.Soft == 0)
            {
                var doubt = wanted < 0 ? 0 : m_CoatOf[i] == wanted ? c_Doubt : -c_Doubt;
                if (lead + doubt <= 0) continue;
                area = m_CoatOf[i];
                coat = shape.Coat;
                continue;
            }
            var share = Math.Clamp(.5f + lead / (2 * shape.Soft), 0, 1);
            coat = Coat.Mix(coat, shape.Coat, share * share * (3 - 2 * share));
        }
        return area;
    }

    public (Vector3 Min, Vector3 Max) Bounds()
    {
        Vector3 min = new(1e3f), max = new(-1e3f);
        foreach (var shape in Shapes.Where(shape => shape.Use == EShapeUse.Add))
        {
            var bounds = shape.Bounds;
            min = Vector3.Min(min, bounds.Min);
            max = Vector3.Max(max, bounds.Max);
        }
        return (min, max);
    }
}
