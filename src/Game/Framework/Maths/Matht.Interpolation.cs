/*
 * Turns shares into values and values into shares for floats, vectors and colours, and adds
 * smoothing curves and arithmetic that leaves one part alone. The methods keep no state and work
 * from their arguments. The vector forms run the float formula on each axis; the XY and XZ
 * interpolations call them and then put back the third axis of the input. Shares outside 0 to 1 go
 * past the ends unless a method clamps them. Ranges that are divided by need a width, which GetMu
 * alone tests for.
 */
using System.Numerics;

namespace PawBrawl.Framework.Maths;

/// <summary>Ways between values. LinearInterpolation01 goes from a share to a value, LinearInterpolation from a value to its share or to another range.</summary>
public static partial class Matht
{
    /// <summary>
    /// A share beyond 0 to 1 runs past the ends: 1.5 between 10 and 20 gives 10 * 1.5 + 10 = 25.
    /// The range may also run downward.
    /// </summary>
    public static float LinearInterpolation01(float inValue, float outMin, float outMax) => (outMax - outMin) * inValue + outMin;
    public static Vector2 LinearInterpolation01(Vector2 inValue, Vector2 outMin, Vector2 outMax) => (outMax - outMin) * inValue + outMin;
    public static Vector3 LinearInterpolation01(Vector3 inValue, Vector3 outMin, Vector3 outMax) => (outMax - outMin) * inValue + outMin;

    /// <summary>Not limited to 0 and 1.</summary>
    public static float LinearInterpolation(float inValue, float inMin, float inMax) => (inValue - inMin) / (inMax - inMin);
    /// <summary>
    /// Each axis is divided by its own width, so inMin and inMax must differ on both.
    /// </summary>
    public static Vector2 LinearInterpolation(Vector2 inValue, Vector2 inMin, Vector2 inMax) => (inValue - inMin) / (inMax - inMin);
    public static Vector3 LinearInterpolation(Vector3 inValue, Vector3 inMin, Vector3 inMax) => (inValue - inMin) / (inMax - inMin);

    /// <summary>
    /// Goes to the share and on to the new range in one step: 5 in 0 to 10 becomes 5 * 100 / 10 +
    /// 100 = 150 in 100 to 200. Input outside its range lands outside the new one.
    /// </summary>
    public static float LinearInterpolation(float inValue, float inMin, float inMax, float outMin, float outMax) => (inValue - inMin) * (outMax - outMin) / (inMax - inMin) + outMin;
    public static Vector2 LinearInterpolation(Vector2 inValue, Vector2 inMin, Vector2 inMax, Vector2 outMin, Vector2 outMax) => (inValue - inMin) * (outMax - outMin) / (inMax - inMin) + outMin;
    public static Vector3 LinearInterpolation(Vector3 inValue, Vector3 inMin, Vector3 inMax, Vector3 outMin, Vector3 outMax) => (inValue - inMin) * (outMax - outMin) / (inMax - inMin) + outMin;

    /// <summary>
    /// Z is interpolated with the rest and then overwritten by the input's own, so the Z of the
    /// limits has no effect.
    /// </summary>
    public static Vector3 LinearInterpolation01XY(Vector3 inValue, Vector3 outMin, Vector3 outMax) => LinearInterpolation01(inValue, outMin, outMax) with { Z = inValue.Z };
    public static Vector3 LinearInterpolation01XZ(Vector3 inValue, Vector3 outMin, Vector3 outMax) => LinearInterpolation01(inValue, outMin, outMax) with { Y = inValue.Y };
    /// <summary>
    /// Because the computed Z is thrown away, inMin and inMax may share the same Z here, though X
    /// and Y still need a width.
    /// </summary>
    public static Vector3 LinearInterpolationXY(Vector3 inValue, Vector3 inMin, Vector3 inMax) => LinearInterpolation(inValue, inMin, inMax) with { Z = inValue.Z };
    public static Vector3 LinearInterpolationXZ(Vector3 inValue, Vector3 inMin, Vector3 inMax) => LinearInterpolation(inValue, inMin, inMax) with { Y = inValue.Y };
    public static Vector3 LinearInterpolationXY(Vector3 inValue, Vector3 inMin, Vector3 inMax, Vector3 outMin, Vector3 outMax) => LinearInterpolation(inValue, inMin, inMax, outMin, outMax) with { Z = inValue.Z };
    public static Vector3 LinearInterpolationXZ(Vector3 inValue, Vector3 inMin, Vector3 inMax, Vector3 outMin, Vector3 outMax) => LinearInterpolation(inValue, inMin, inMax, outMin, outMax) with { Y = inValue.Y };

    /// <summary>Each channel from a share to a value; the RGB forms keep the opacity.</summary>
    public static Color LinearInterpolation(Color inValue, float outMin, float outMax) => LinearInterpolation(inValue, new Color(outMin, outMin, outMin, outMin), new Color(outMax, outMax, outMax, outMax));
    /// <summary>
    /// The opacity is interpolated along with the colour first; Faded then gets the incoming A, so
    /// the limits do not decide it.
    /// </summary>
    public static Color LinearInterpolationRGB(Color inValue, float outMin, float outMax) => LinearInterpolation(inValue, outMin, outMax).Faded(inValue.A);
    /// <summary>
    /// Runs from share to value, the other way round from the three-argument float and vector forms
    /// of the same name. A red of 0.5 between 0.2 and 0.6 becomes 0.4.
    /// </summary>
    public static Color LinearInterpolation(Color inValue, Color outMin, Color outMax) =>
        new(LinearInterpolation01(inValue.R, outMin.R, outMax.R), LinearInterpolation01(inValue.G, outMin.G, outMax.G), LinearInterpolation01(inValue.B, outMin.B, outMax.B), LinearInterpolation01(inValue.A, outMin.A, outMax.A));
    public static Color LinearInterpolationRGB(Color inValue, Color outMin, Color outMax) => LinearInterpolation(inValue, outMin, outMax).Faded(inValue.A);

    /// <summary>Each part by its own share, limited to 0 and 1.</summary>
    public static Vector2 Lerp(Vector2 from, Vector2 to, Vector2 f) => from + (to - from) * Vector2.Clamp(f, Vector2.Zero, Vector2.One);
    /// <summary>
    /// The shares are clamped axis by axis: from 0 to 10 on each axis, f = (0.5, 2, -1) gives (5,
    /// 10, 0).
    /// </summary>
    public static Vector3 Lerp(Vector3 from, Vector3 to, Vector3 f) => from + (to - from) * Vector3.Clamp(f, Vector3.Zero, Vector3.One);

    /// <summary>Where a value lies in a range, not limited to 0 and 1; the last argument for a range without width.</summary>
    public static float GetMu(float min, float max, float f, float epsilon = 1e-8f, float subEpsilonMu = 0) => MathF.Abs(max - min) <= epsilon ? subEpsilonMu : (f - min) / (max - min);

    /// <summary>The progress of a part that begins at an offset and lasts a share of the whole.</summary>
    public static float ComputeSubT(float t, float offset, float scale) => Math.Clamp((t - offset) / scale, 0, 1);

    /// <summary>A smooth curve through y1 and y2, led by their neighbours.</summary>
    public static float Cerp(float y0, float y1, float y2, float y3, float mu)
    {
        // The cubic factor. It cancels out at mu = 1, where the sum below comes to exactly y2 on
        // paper, as it comes to y1 at mu = 0; pieces laid end to end therefore join.
        float a0 = y3 - y2 - y0 + y1;
        // Nested form of a cubic, which saves the powers of mu. For 0, 1, 2, 3 and mu 0.5, a0 is 2
        // and the steps give ((1 - 3) * 0.5 + 2) * 0.5 + 1 = 1.5.
        return ((a0 * mu + (y0 - y1 - a0)) * mu + (y2 - y0)) * mu + y1;
    }

    /// <summary>
    /// Goes a share of the remaining way, so repeated calls slow down: from 0 to 10 with 0.5 come
    /// 5, then 7.5. A coefficient of 1 arrives at once and one above 1 overshoots; the pace depends
    /// on how often it is called.
    /// </summary>
    public static float SmoothValue(float currentValue, float wantedValue, float smoothCoef) => (wantedValue - currentValue) * smoothCoef + currentValue;

    /// <summary>Slow at both ends.</summary>
    public static float Slerp(float from, float to, float t) => from + (to - from) * Math.Clamp((MathF.Sin((Math.Clamp(t, 0, 1) - 0.5f) * MathF.PI) + 1) * 0.5f, 0, 1);

    /// <summary>The upper limit wins when the two are crossed.</summary>
    public static float LimitValue(float value, float min, float max) => Math.Min(Math.Max(value, min), max);

    /// <summary>
    /// In this group the axis that is not named comes from a alone, and b's is ignored.
    /// </summary>
    public static Vector3 ScaleXY(Vector3 a, Vector3 b) => new(a.X * b.X, a.Y * b.Y, a.Z);
    public static Vector3 ScaleXY(Vector3 a, float f) => new(a.X * f, a.Y * f, a.Z);
    public static Vector3 ScaleXZ(Vector3 a, Vector3 b) => new(a.X * b.X, a.Y, a.Z * b.Z);
    public static Vector3 ScaleXZ(Vector3 a, float f) => new(a.X * f, a.Y, a.Z * f);
    public static Vector3 AddXY(Vector3 a, Vector3 b) => new(a.X + b.X, a.Y + b.Y, a.Z);
    public static Vector3 AddXY(Vector3 a, float f) => new(a.X + f, a.Y + f, a.Z);
    public static Vector3 AddXZ(Vector3 a, Vector3 b) => new(a.X + b.X, a.Y, a.Z + b.Z);
    public static Vector3 AddXZ(Vector3 a, float f) => new(a.X + f, a.Y, a.Z + f);
    public static Vector3 SubstractXY(Vector3 a, Vector3 b) => new(a.X - b.X, a.Y - b.Y, a.Z);
    public static Vector3 SubstractXZ(Vector3 a, Vector3 b) => new(a.X - b.X, a.Y, a.Z - b.Z);

    /// <summary>These keep the first colour's opacity.</summary>
    public static Color ScaleRGB(Color c, float f) => new(c.R * f, c.G * f, c.B * f, c.A);
    /// <summary>
    /// Channels are not clamped here or in the sums and differences below, so results may leave 0
    /// to 1.
    /// </summary>
    public static Color ScaleRGB(Color a, Color b) => new(a.R * b.R, a.G * b.G, a.B * b.B, a.A);
    public static Color AddRGB(Color a, float b) => new(a.R + b, a.G + b, a.B + b, a.A);
    public static Color AddRGB(Color a, Color b) => new(a.R + b.R, a.G + b.G, a.B + b.B, a.A);
    public static Color SubstractRGB(Color a, Color b) => new(a.R - b.R, a.G - b.G, a.B - b.B, a.A);

    public static Color ConvertToGreyScale(Color col)
    {
        // The weights add up to 1, so white stays white and greys keep their level, while pure
        // green becomes 0.7154.
        float grey = 0.0721f * col.B + (0.2125f * col.R + 0.7154f * col.G);
        return new(grey, grey, grey, col.A);
    }
}
