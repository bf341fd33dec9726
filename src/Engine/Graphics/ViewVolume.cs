using System.Numerics;

namespace PawBrawl.Engine.Graphics;

/// <summary>The six planes around what a camera or the sun's map sees.</summary>
public readonly struct ViewVolume
{
    readonly Vector4 m_Left, m_Right, m_Bottom, m_Top, m_Near, m_Far;

    public ViewVolume(in Matrix4x4 viewProjection)
    {
        var m = Matrix4x4.Transpose(viewProjection);
        Vector4 x = new(m.M11, m.M12, m.M13, m.M14), y = new(m.M21, m.M22, m.M23, m.M24), z = new(m.M31, m.M32, m.M33, m.M34), w = new(m.M41, m.M42, m.M43, m.M44);
        (m_Left, m_Right, m_Bottom, m_Top, m_Near, m_Far) = (Unit(w + x), Unit(w - x), Unit(w + y), Unit(w - y), Unit(w + z), Unit(w - z));
    }

    public bool Touches(Vector3 centre, float radius)
    {
        var c = new Vector4(centre, 1);
        return Vector4.Dot(m_Left, c) > -radius && Vector4.Dot(m_Right, c) > -radius && Vector4.Dot(m_Bottom, c) > -radius
            && Vector4.Dot(m_Top, c) > -radius && Vector4.Dot(m_Near, c) > -radius && Vector4.Dot(m_Far, c) > -radius;
    }

    /// <summary>Whether a box along the world's axes reaches in; tighter than a ball around flat or long things.</summary>
    public bool Touches(Vector3 min, Vector3 max) =>
        Reaches(m_Left, min, max) && Reaches(m_Right, min, max) && Reaches(m_Bottom, min, max)
        && Reaches(m_Top, min, max) && Reaches(m_Near, min, max) && Reaches(m_Far, min, max);

    /// <summary>The corner that lies furthest towards the inside decides.</summary>
    static bool Reaches(Vector4 plane, Vector3 min, Vector3 max) =>
        plane.X * (plane.X > 0 ? max.X : min.X) + plane.Y * (plane.Y > 0 ? max.Y : min.Y) + plane.Z * (plane.Z > 0 ? max.Z : min.Z) + plane.W > 0;

    static Vector4 Unit(Vector4 plane) => plane / new Vector3(plane.X, plane.Y, plane.Z).Length();
}
