/*
 * Measures the signed distance to a ring around its local y axis by reducing the point to two
 * numbers: how far it lies from the ring's centre line sideways, and how high.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace PawBrawl.Engine.Models.Shapes;

/// <summary>A ring lying flat: collars, belts, cuffs. <paramref name="tall"/> stretches its tube upwards.</summary>
sealed class Hoop(Vector3 centre, float radius, float tube, float tall, Quaternion turn) : PlacedShape(centre, turn)
{
    float m_Tube = tube;

    protected override Vector3 Extent => new(radius + m_Tube, m_Tube * tall, radius + m_Tube);
    public override Vector4 Around => new(Centre, radius + m_Tube * MathF.Max(1, tall));

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public override float Distance(Vector3 point)
    {
        var q = Local(point);
        var away = MathF.Sqrt(q.X * q.X + q.Z * q.Z) - radius;
        // A circular tube has an exact distance; a stretched one needs the estimate for an
        // ellipse.
        if (tall == 1) return MathF.Sqrt(away * away + q.Y * q.Y) - m_Tube;
        var unit = new Vector2(away / m_Tube, q.Y / (m_Tube * tall));
        var length = unit.Length();
        // On the centre line the estimate would be 0 / 0.
        if (length < 1e-5f) return -m_Tube;
        return length * (length - 1) / (unit / new Vector2(m_Tube, m_Tube * tall)).Length();
    }

    protected override void Thicken(float radius) => m_Tube = MathF.Max(m_Tube, radius);
}
