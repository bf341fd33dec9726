/*
 * Measures the signed distance to two balls of different radius joined by a cone. A flattened limb
 * is measured as a round one in stretched space, and the result is scaled back. Mirrored and
 * thickened copies change only the fields, while flat stays as given.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace PawBrawl.Engine.Models.Shapes;

/// <summary>A tapering tube with round ends. Ears and fins are limbs pressed flat along one axis.</summary>
sealed class Limb(Vector3 from, Vector3 to, float fromRadius, float toRadius, float flat, Vector3 flatAxis) : Shape
{
    Vector3 m_From = from;
    Vector3 m_To = to;
    Vector3 m_FlatAxis = flatAxis;
    float m_FromRadius = fromRadius;
    float m_ToRadius = toRadius;

    public override Vector4 Around =>
        new((m_From + m_To) / 2, (m_From - m_To).Length() / 2 + MathF.Max(m_FromRadius, m_ToRadius));

    public override (Vector3 Min, Vector3 Max) Bounds => (
        Vector3.Min(m_From - new Vector3(m_FromRadius), m_To - new Vector3(m_ToRadius)),
        Vector3.Max(m_From + new Vector3(m_FromRadius), m_To + new Vector3(m_ToRadius)));

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public override float Distance(Vector3 point)
    {
        var q = point - m_From;
        var axis = m_To - m_From;
        float scale = 1;
        if (flat != 1)
        {
            // Stretching along the axis by 1 / flat undoes the pressing, which needs a unit axis
            // and a flat above zero. With flat .5 that part of q doubles, and the result is scaled
            // by .75, halfway between the pressed and the free directions.
            var stretch = 1 / flat - 1;
            q += m_FlatAxis * (Vector3.Dot(q, m_FlatAxis) * stretch);
            axis += m_FlatAxis * (Vector3.Dot(axis, m_FlatAxis) * stretch);
            scale = .5f * (flat + 1);
        }

        var taper = m_FromRadius - m_ToRadius;
        var length2 = Vector3.Dot(axis, axis);
        var side2 = length2 - taper * taper;
        if (side2 <= 1e-7f) // one end swallows the other
            return (taper > 0 ? q.Length() - m_FromRadius : (q - axis).Length() - m_ToRadius) * scale;

        // These terms all carry the factor length2, so the region is chosen without a root: the
        // ball at the far end, the ball at the near end, or the cone between them.
        float y = Vector3.Dot(q, axis), z = y - length2;
        var across = q * length2 - axis * y;
        float x2 = Vector3.Dot(across, across), y2 = y * y * length2, z2 = z * z * length2;
        var k = MathF.Sign(taper) * taper * taper * x2;
        if (MathF.Sign(z) * side2 * z2 > k) return (MathF.Sqrt(x2 + z2) / length2 - m_ToRadius) * scale;
        if (MathF.Sign(y) * side2 * y2 < k) return (MathF.Sqrt(x2 + y2) / length2 - m_FromRadius) * scale;
        return ((MathF.Sqrt(x2 * side2 / length2) + y * taper) / length2 - m_FromRadius) * scale;
    }

    protected override void Mirror()
    {
        m_From = OtherSide(m_From);
        m_To = OtherSide(m_To);
        m_FlatAxis = OtherSide(m_FlatAxis);
    }

    protected override void Thicken(float radius)
    {
        // Pressing leaves only radius * flat of thickness, so with flat .5 a wanted .1 needs a
        // radius of .2.
        m_FromRadius = MathF.Max(m_FromRadius, radius / flat);
        m_ToRadius = MathF.Max(m_ToRadius, radius / flat);
    }
}
