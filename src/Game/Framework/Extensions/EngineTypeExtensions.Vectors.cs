/*
 * Adds directions, headings, tolerance tests and plane conversions to vectors. NormalizedSafe and
 * the quarter turns built on it rely on IsLong, which lets vectors too short for a direction end
 * as zero instead of NaN. The angle methods leave the arithmetic to Matht and choose the plane and
 * the axis for angle 0. MoreOrLessEquals takes a fixed margin from the caller, while Approximately
 * scales its own with the numbers.
 */
using System.Numerics;

namespace PawBrawl.Framework.Extensions;

public static partial class EngineTypeExtensions
{
    /// <summary>
    /// Compared with the squared length, which saves a root: vectors up to about 0.00003 long count
    /// as having no direction.
    /// </summary>
    const float c_Shortest = 1e-9f;

    /// <summary>The direction of a vector, or zero where there is none.</summary>
    public static Vector2 NormalizedSafe(this Vector2 v, bool logError = false) => IsLong(v.LengthSquared(), logError, "Vector2") ? Vector2.Normalize(v) : default;
    public static Vector3 NormalizedSafe(this Vector3 v, bool logError = false) => IsLong(v.LengthSquared(), logError, "Vector3") ? Vector3.Normalize(v) : default;
    public static Vector4 NormalizedSafe(this Vector4 v, bool logError = false) => IsLong(v.LengthSquared(), logError, "Vector4") ? Vector4.Normalize(v) : default;

    /// <summary>A quarter turn in the plane of that name.</summary>
    public static Vector3 NormalXZ(this Vector3 v) => v.NormalizedSafe() is var n ? new(-n.Z, 0, n.X) : default;
    /// <summary>
    /// The whole vector is normalized before one part is dropped, so the result has length 1 only
    /// if v lies in the plane: (3, 0, 4) has the direction (0.6, 0, 0.8) and gives (0, 0.6, 0).
    /// </summary>
    public static Vector3 NormalXY(this Vector3 v) => v.NormalizedSafe() is var n ? new(-n.Y, n.X, 0) : default;
    public static Vector3 NormalYZ(this Vector3 v) => v.NormalizedSafe() is var n ? new(0, -n.Z, n.Y) : default;

    public static float ToDeg(this Vector2 v) => Matht.GetRotationDeg(v);
    public static float ToRad(this Vector2 v) => Matht.GetRotationRad(v);
    public static float ToDegXY(this Vector3 v) => Matht.GetRotationDegXY(v);
    public static float ToRadXY(this Vector2 v) => Matht.GetRotationRadXY(v.ToVector3XY());
    public static float ToDegXZ(this Vector3 v) => Matht.GetRotationDegXZ(v);
    public static float ToRadXZ(this Vector3 v) => Matht.GetRotationRadXZ(v);
    public static Vector2 RotateDeg(this Vector2 v, float angle) => Matht.RotateDeg(v, angle);
    public static Vector2 RotateRad(this Vector2 v, float angle) => Matht.RotateRad(v, angle);

    /// <summary>The direction of a heading.</summary>
    public static Vector2 ToDegVector2(this float angle) => Matht.RotateDeg(Vector2.UnitX, angle);
    public static Vector2 ToRadVector2(this float angle) => Matht.RotateRad(Vector2.UnitX, angle);
    public static Vector3 ToDegVector3XY(this float angle) => Matht.RotateDegXY(Vector3.UnitX, angle);
    public static Vector3 ToRadVector3XY(this float angle) => Matht.RotateRadXY(Vector3.UnitX, angle);
    /// <summary>
    /// In this plane angle 0 points along Z, while the XY and the flat versions start at X.
    /// </summary>
    public static Vector3 ToDegVector3XZ(this float angle) => Matht.RotateDegXZ(Vector3.UnitZ, angle);
    public static Vector3 ToRadVector3XZ(this float angle) => Matht.RotateRadXZ(Vector3.UnitZ, angle);

    /// <summary>Every part is no further off than that.</summary>
    public static bool MoreOrLessEquals(this Vector2 a, Vector2 b, float precision) => MoreOrLessEquals(new Vector4(a, 0, 0), new Vector4(b, 0, 0), precision);
    public static bool MoreOrLessEquals(this Vector3 a, Vector3 b, float precision) => MoreOrLessEquals(new Vector4(a, 0), new Vector4(b, 0), precision);
    /// <summary>
    /// Shorter vectors arrive padded with zeros, which pass for any precision from 0 up. A
    /// difference equal to the precision still passes; a NaN part or a negative precision gives
    /// false.
    /// </summary>
    public static bool MoreOrLessEquals(this Vector4 a, Vector4 b, float precision) => Vector4.LessThanOrEqualAll(Vector4.Abs(a - b), new Vector4(precision));

    /// <summary>Equal but for rounding.</summary>
    public static bool Approximately(this Vector2 a, Vector2 b) => Near(a.X, b.X) && Near(a.Y, b.Y);
    public static bool Approximately(this Vector3 a, Vector3 b) => Near(a.X, b.X) && Near(a.Y, b.Y) && Near(a.Z, b.Z);
    public static bool Approximately(this Vector4 a, Vector4 b) => Near(a.X, b.X) && Near(a.Y, b.Y) && Near(a.Z, b.Z) && Near(a.W, b.W);

    public static Vector2 NoX(this Vector2 v) => v with { X = 0 };
    public static Vector2 NoY(this Vector2 v) => v with { Y = 0 };
    public static Vector3 NoX(this Vector3 v) => v with { X = 0 };
    public static Vector3 NoY(this Vector3 v) => v with { Y = 0 };
    public static Vector3 NoZ(this Vector3 v) => v with { Z = 0 };
    public static Vector4 NoX(this Vector4 v) => v with { X = 0 };
    public static Vector4 NoY(this Vector4 v) => v with { Y = 0 };
    public static Vector4 NoZ(this Vector4 v) => v with { Z = 0 };
    public static Vector4 NoW(this Vector4 v) => v with { W = 0 };

    public static Vector3 ToVector3XY(this Vector2 v) => new(v.X, v.Y, 0);
    /// <summary>
    /// The second part becomes Z: (3, 4) gives (3, 0, 4), and XZ takes it back.
    /// </summary>
    public static Vector3 ToVector3XZ(this Vector2 v) => new(v.X, 0, v.Y);
    public static Vector3 ToVector3YZ(this Vector2 v) => new(0, v.X, v.Y);
    public static Vector2 XY(this Vector3 v) => new(v.X, v.Y);
    public static Vector2 XZ(this Vector3 v) => new(v.X, v.Z);
    public static Vector2 YZ(this Vector3 v) => new(v.Y, v.Z);

    /// <summary>
    /// Part by part, not a dot product: (2, 3) and (4, 5) give (8, 15).
    /// </summary>
    public static Vector2 Multiply(this Vector2 a, Vector2 b) => a * b;
    public static Vector3 Multiply(this Vector3 a, Vector3 b) => a * b;
    public static Vector4 Multiply(this Vector4 a, Vector4 b) => a * b;

    /// <summary>
    /// The margin is a millionth of the larger magnitude: 1000 and 1000.0005 are near, 0 and
    /// 0.0000001 are not. The tiny floor is needed because the test is strict; without it 0 would
    /// not be near 0.
    /// </summary>
    static bool Near(float a, float b) => MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    /// <summary>
    /// A NaN length fails the comparison as well, so the callers return zero for it.
    /// </summary>
    static bool IsLong(float lengthSquared, bool logError, string kind)
    {
        if (lengthSquared > c_Shortest) return true;
        if (logError) TQLog.Error(kind == "Vector2" ? " Trying to normalize a Vector2.zero!" : $" Trying to normalize {kind}.zero!");
        return false;
    }
}
