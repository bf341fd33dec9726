/*
 * Estimates the signed distance to a turned ellipsoid by scaling the point so that the surface
 * becomes a unit ball, while PlacedShape handles centre, turn and box.
 */
using System.Numerics;
using System.Runtime.CompilerServices;

namespace PawBrawl.Engine.Models.Shapes;

/// <summary>An egg with three radii.</summary>
sealed class Ball(Vector3 centre, Vector3 radii, Quaternion turn) : PlacedShape(centre, turn)
{
    Vector3 m_Radii = radii;

    protected override Vector3 Extent => m_Radii;
    public override Vector4 Around => new(Centre, MathF.Max(m_Radii.X, MathF.Max(m_Radii.Y, m_Radii.Z)));

    [MethodImpl(MethodImplOptions.AggressiveOptimization)]
    public override float Distance(Vector3 point)
    {
        var unit = Local(point) / m_Radii;
        var length = unit.Length();
        // At the centre the formula below becomes 0 / 0, so the depth is the smallest radius.
        if (length < 1e-5f) return -MathF.Min(m_Radii.X, MathF.Min(m_Radii.Y, m_Radii.Z));
        // Exact for three equal radii, otherwise an estimate.
        return length * (length - 1) / (unit / m_Radii).Length();
    }

    protected override void Thicken(float radius) => m_Radii = Vector3.Max(m_Radii, new(radius));
}
