using System.Numerics;

namespace PawBrawl.Framework.Maths;

public static partial class Matht
{
    const float c_ToRad = 0.017453292f, c_ToDeg = 57.29578f;

    /// <summary>Between two directions, 0 to 180 degrees.</summary>
    public static float AngleBetweenSegments(Vector3 seg1Start, Vector3 seg1End, Vector3 seg2Start, Vector3 seg2End) => Angle(seg1End - seg1Start, seg2End - seg2Start);

    /// <summary>From one direction to another in degrees, negative against the turn about up.</summary>
    public static float ComputeOrientedAngle(Vector3 from, Vector3 to, Vector3 up)
    {
        var axis = Vector3.Cross(from, to);
        float angle = Angle(from, to);
        return axis.LengthSquared() < 9.9999994e-11f ? angle : angle * MathF.Sign(Vector3.Dot(up, axis));
    }

    /// <summary>0 to 360 degrees, clockwise with y pointing up.</summary>
    public static float ComputeOrientedAngle(Vector2 from, Vector2 to)
    {
        float angle = Angle(from.ToVector3XY(), to.ToVector3XY());
        return Determinant(from, to) > 0 ? 360 - angle : angle;
    }

    /// <summary>A share of the shortest way round to another angle, in degrees.</summary>
    public static float SmoothAngle(float startAngle, float angleToReach, float smoothCoef)
    {
        float plain = angleToReach - startAngle, way = plain;
        if (MathF.Abs(plain + 360) < MathF.Abs(way)) way = plain + 360;
        if (MathF.Abs(plain - 360) < MathF.Abs(way)) way = plain - 360;
        float angle = way * smoothCoef + startAngle;
        LimitAngleRange360(ref angle);
        return angle;
    }

    /// <summary>Brings an angle between 0 and 360.</summary>
    public static void LimitAngleRange360(ref float angle)
    {
        angle %= 360;
        if (angle < 0) angle += 360;
        if (angle == 360) angle = 0;
    }

    public static Vector2 RotateRad(Vector2 v, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new(v.X * cos - v.Y * sin, v.Y * cos + v.X * sin);
    }

    public static Vector2 RotateDeg(Vector2 v, float angle) => RotateRad(v, angle * c_ToRad);
    public static Vector3 RotateRadXY(Vector3 v, float angle) => RotateRad(v.XY(), angle).ToVector3XY();
    public static Vector3 RotateDegXY(Vector3 v, float angle) => RotateRadXY(v, angle * c_ToRad);

    /// <summary>Turns from +z toward +x; the height is lost.</summary>
    public static Vector3 RotateRadXZ(Vector3 v, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle);
        return new(v.X * cos + v.Z * sin, 0, v.Z * cos - v.X * sin);
    }

    public static Vector3 RotateDegXZ(Vector3 v, float angle) => RotateRadXZ(v, angle * c_ToRad);

    /// <summary>The heading of a direction; 0 for one that is hardly there.</summary>
    public static float GetRotationRad(Vector2 v) => v.LengthSquared() < 0.001f ? 0 : Heading(v.X / v.Length(), v.Y);
    public static float GetRotationDeg(Vector2 v) => GetRotationRad(v) * c_ToDeg;

    public static float GetRotationRadXY(Vector3 v) => v.LengthSquared() < 0.001f ? 0 : Heading(v.X / v.Length(), v.Y);
    public static float GetRotationDegXY(Vector3 v) => GetRotationRadXY(v) * c_ToDeg;

    /// <summary>From +z toward +x; a quarter turn for a direction straight up or down.</summary>
    public static float GetRotationRadXZ(Vector3 v)
    {
        if (v.LengthSquared() < 0.001f) return 0;
        float length = v.XZ().Length();
        return length > 1e-5f ? Heading(v.Z / length, v.X) : MathF.PI / 2;
    }

    public static float GetRotationDegXZ(Vector3 v) => GetRotationRadXZ(v) * c_ToDeg;

    /// <summary>Turns a vector by degrees about an axis.</summary>
    public static Vector3 RotateVector(Vector3 v, Vector3 axe, float angle) =>
        axe.LengthSquared() > 0 ? Vector3.Transform(v, Quaternion.CreateFromAxisAngle(Vector3.Normalize(axe), angle * c_ToRad)) : v;

    public static void RotateVector(ref Vector3 v, Vector3 axe, float angle) => v = RotateVector(v, axe, angle);

    /// <summary>A quarter turn to the left.</summary>
    public static Vector2 Perp(Vector2 v) => new(-v.Y, v.X);

    static float Heading(float cos, float side) => side < 0 ? -MathF.Acos(cos) : MathF.Acos(cos);

    static float Angle(Vector3 u, Vector3 v)
    {
        float n = MathF.Sqrt(u.LengthSquared() * v.LengthSquared());
        return n < 1e-15f ? 0 : (float)Math.Acos(Math.Clamp(Vector3.Dot(u, v) / n, -1, 1)) * c_ToDeg;
    }
}
