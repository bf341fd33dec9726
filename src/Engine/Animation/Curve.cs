using System.Globalization;
using System.Numerics;

namespace PawBrawl.Engine.Animation;

/// <summary>
/// A point of a curve. Slopes are value per time; one that is not given is chosen so that the curve runs smoothly and
/// never overshoots its keys. Weights say how far the slope reaches into the gap to the next key, as a share of it.
/// </summary>
public readonly record struct CurveKey(
    float Time, float Value, float In = float.NaN, float Out = float.NaN,
    float InWeight = CurveKey.c_PlainWeight, float OutWeight = CurveKey.c_PlainWeight)
{
    public const float c_PlainWeight = 1 / 3f;
}

/// <summary>
/// A value over time, as keys in order of time. Text form: "0:0 .25:.08 1:0", each key time:value and, where wanted,
/// :slope or :slopeIn:slopeOut and :weightIn:weightOut.
/// </summary>
public readonly struct Curve : IParsable<Curve>
{
    readonly CurveKey[]? m_Keys;

    /// <param name="loops">Whether the end runs on into the beginning, so that slopes meet there too.</param>
    public Curve(ReadOnlySpan<CurveKey> keys, bool loops = false)
    {
        m_Keys = keys.ToArray();
        for (int i = 1; i < m_Keys.Length; i++)
            if (!(m_Keys[i].Time > m_Keys[i - 1].Time)) throw new ArgumentException("The keys of a curve are not in order of time.");
        for (int i = 0; i < m_Keys.Length; i++)
        {
            ref var key = ref m_Keys[i];
            float smooth = float.IsNaN(key.In) || float.IsNaN(key.Out) ? SmoothSlope(keys, i, loops) : 0;
            key = key with { In = float.IsNaN(key.In) ? smooth : key.In, Out = float.IsNaN(key.Out) ? smooth : key.Out };
        }
    }

    /// <summary>From 0 to 1, gently at both ends.</summary>
    public static Curve EaseInOut => new([new(0, 0), new(1, 1)]);

    public static Curve Line(float from, float to) => new([new(0, from, to - from, to - from), new(1, to, to - from, to - from)]);

    /// <summary>From the points of joined cubic curves: end, handle, handle, end, handle, handle, end …; X is time.</summary>
    public static Curve Bezier(params ReadOnlySpan<Vector2> points)
    {
        var keys = new CurveKey[points.Length / 3 + 1];
        for (int i = 0; i < keys.Length; i++)
        {
            var at = points[i * 3];
            var (before, after) = (i > 0 ? at - points[i * 3 - 1] : default, i < keys.Length - 1 ? points[i * 3 + 1] - at : default);
            keys[i] = new(at.X, at.Y, Slope(before), Slope(after),
                i > 0 ? before.X / (at.X - points[i * 3 - 3].X) : CurveKey.c_PlainWeight,
                i < keys.Length - 1 ? after.X / (points[i * 3 + 3].X - at.X) : CurveKey.c_PlainWeight);
        }
        return new Curve(keys);

        static float Slope(Vector2 handle) => handle.X != 0 ? handle.Y / handle.X : 0;
    }

    public ReadOnlySpan<CurveKey> Keys => m_Keys;

    public bool IsEmpty => m_Keys is not { Length: > 0 };

    /// <summary>The value at a time; the first or last one outside of the keys, 0 without keys.</summary>
    public float At(float time)
    {
        var keys = m_Keys;
        if (keys is not { Length: > 0 }) return 0;
        if (!(time > keys[0].Time)) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        int i = 1;
        while (time >= keys[i].Time) i++;
        return Between(in keys[i - 1], in keys[i], time);
    }

    internal Curve Negated() => new(Array.ConvertAll(m_Keys!, k => k with { Value = -k.Value, In = -k.In, Out = -k.Out }));

    public static Curve Parse(string text, IFormatProvider? provider = null) =>
        Read(text, loops: false, out var curve) is { } problem ? throw new FormatException(problem) : curve;

    public static bool TryParse(string? text, IFormatProvider? provider, out Curve curve) => Read(text, loops: false, out curve) == null;

    public override string ToString() => string.Join(' ', (m_Keys ?? []).Select(k =>
        FormattableString.Invariant($"{k.Time}:{k.Value}:{k.In}:{k.Out}:{k.InWeight}:{k.OutWeight}")));

    /// <summary>What is wrong with the text, or nothing.</summary>
    internal static string? Read(ReadOnlySpan<char> text, bool loops, out Curve curve)
    {
        curve = default;
        var keys = new List<CurveKey>();
        Span<float> n = stackalloc float[6];
        foreach (var range in text.Split(' '))
        {
            var word = text[range];
            if (word.IsEmpty) continue;
            int count = 0;
            foreach (var part in word.Split(':'))
            {
                if (count == n.Length || !float.TryParse(word[part], NumberStyles.Float, CultureInfo.InvariantCulture, out float number) || !float.IsFinite(number))
                    return $"'{word}' is no key (time:value)";
                n[count++] = number;
            }
            if (count is < 2 or 5) return $"'{word}' is no key (time:value)";
            if (keys.Count > 0 && n[0] <= keys[^1].Time) return $"'{word}' comes no later than the key before it";
            if (count == 6 && (n[4] is < 0 or > 1 || n[5] is < 0 or > 1)) return $"'{word}' has a weight outside of 0 to 1";
            keys.Add(count switch
            {
                2 => new(n[0], n[1]),
                3 => new(n[0], n[1], n[2], n[2]),
                4 => new(n[0], n[1], n[2], n[3]),
                _ => new(n[0], n[1], n[2], n[3], n[4], n[5]),
            });
        }
        curve = new Curve(System.Runtime.InteropServices.CollectionsMarshal.AsSpan(keys), loops);
        return null;
    }

    static float Between(in CurveKey a, in CurveKey b, float time)
    {
        float gap = b.Time - a.Time, x = (time - a.Time) / gap;
        float reachA = a.OutWeight, reachB = b.InWeight;
        if (reachA != CurveKey.c_PlainWeight || reachB != CurveKey.c_PlainWeight) x = Solve(x, reachA, 1 - reachB);
        float y = 1 - x;
        return y * y * y * a.Value
            + 3 * y * y * x * (a.Value + a.Out * reachA * gap)
            + 3 * y * x * x * (b.Value - b.In * reachB * gap)
            + x * x * x * b.Value;
    }

    /// <summary>Where along the cubic its time, which runs from 0 to 1 with these handles, has reached x.</summary>
    static float Solve(float x, float first, float second)
    {
        float low = 0, high = 1;
        for (int i = 0; i < 20; i++)
        {
            float s = (low + high) / 2, r = 1 - s;
            if (3 * r * r * s * first + 3 * r * s * s * second + s * s * s < x) low = s;
            else high = s;
        }
        return (low + high) / 2;
    }

    static float SmoothSlope(ReadOnlySpan<CurveKey> keys, int i, bool loops)
    {
        int last = keys.Length - 1;
        if (last < 1 || i == 0 && !loops || i == last && !loops) return 0;
        float before = i == 0 ? Rise(keys, last) : Rise(keys, i), after = i == last ? Rise(keys, 1) : Rise(keys, i + 1);
        return before * after <= 0 ? 0 : 2 * before * after / (before + after);
    }

    static float Rise(ReadOnlySpan<CurveKey> keys, int to) => (keys[to].Value - keys[to - 1].Value) / (keys[to].Time - keys[to - 1].Time);
}
