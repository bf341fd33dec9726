/*
 * Measures the signed distance to a turned box whose rounding eats into its half size instead of
 * adding to it.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace PawBrawl.Engine.Models.Shapes;

/// <summary>A box with rounded edges.</summary>
sealed class Block(Vector3 centre, Vector3 half, float round, Quaternion turn) : PlacedShape(centre, turn)
{
    Vector3 m_Half = half;

    protected override Vector3 Extent => m_Half;
    public override Vector4 Around => new(Centre, m_Half.Length());

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public override float Distance(Vector3 point)
    {
        // The box is shrunk by round here and grown again below; outside only the first term
        // counts, inside only the second.
        var q = Vector3.Abs(Local(point)) - m_Half + new Vector3(round);
        return Vector3.Max(q, Vector3.Zero).Length() + MathF.Min(MathF.Max(q.X, MathF.Max(q.Y, q.Z)), 0) - round;
    }

    protected override void Thicken(float radius) => m_Half = Vector3.Max(m_Half, new(radius));
}
