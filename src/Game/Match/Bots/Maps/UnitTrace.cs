using System.Numerics;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Maps;

/// <summary>What one unit does to the cells of an influence map. Only the part of the map in which there is anything is looked at.</summary>
sealed class UnitTrace
{
    readonly int m_Width, m_Height;
    readonly float[] m_Amounts;
    SInfluenceSpreaderSettings m_Settings;

    /// <summary>What it adds to the cells around it, row by row.</summary>
    float[] m_Disc = [];
    int m_Left, m_Right, m_Bottom, m_Top;

    public UnitTrace(int width, int height)
    {
        (m_Width, m_Height, m_Amounts) = (width, height, new float[width * height]);
        Forget();
    }

    public UnitNetworker? Unit { get; set; }
    public bool IsGone => m_Right < 0;

    /// <summary>Adds what is there to the cells' values, and keeps what is left of it for the next time.</summary>
    public void Fold(float[] values, float momentum, float autoDecrease)
    {
        float scope = m_Settings.MaxScope, kept = 1 - Math.Clamp(momentum, 0, 1);
        var (left, right, bottom, top) = (m_Left, m_Right, m_Bottom, m_Top);
        Forget();
        for (int y = bottom; y <= top; y++)
        {
            var row = m_Amounts.AsSpan(left + y * m_Width, right - left + 1);
            var into = values.AsSpan(left + y * m_Width, row.Length);
            int x = 0;
            for (; x <= row.Length - Vector<float>.Count; x += Vector<float>.Count)
            {
                var amount = Vector.Min(Vector.Max(new Vector<float>(row[x..]), new Vector<float>(-scope)), new Vector<float>(scope)) * kept;
                (new Vector<float>(into[x..]) + amount).CopyTo(into[x..]);
                (Vector.Max(amount - new Vector<float>(autoDecrease), Vector<float>.Zero) + Vector.Min(amount + new Vector<float>(autoDecrease), Vector<float>.Zero)).CopyTo(row[x..]);
            }
            for (; x < row.Length; x++)
            {
                float amount = Math.Clamp(row[x], -scope, scope) * kept;
                into[x] += amount;
                row[x] = Math.Max(amount - autoDecrease, 0) + Math.Min(amount + autoDecrease, 0);
            }
            if (row.IndexOfAnyExcept(0) is >= 0 and var first) Include(left + first, y, left + row.LastIndexOfAnyExcept(0), y);
        }
    }

    public void Spread(int centreX, int centreY, SInfluenceSpreaderSettings settings, int sign)
    {
        if (settings != m_Settings) m_Disc = MakeDisc(m_Settings = settings);
        int reach = settings.SpreadingRadius + 1, side = 2 * reach + 1;
        var (left, right, bottom, top) = (Math.Max(centreX - reach, 0), Math.Min(centreX + reach, m_Width - 1), Math.Max(centreY - reach, 0), Math.Min(centreY + reach, m_Height - 1));
        for (int y = bottom; y <= top; y++)
            for (int x = left; x <= right; x++)
                m_Amounts[x + y * m_Width] += sign * m_Disc[x - centreX + reach + (y - centreY + reach) * side];
        Include(left, bottom, right, top);
    }

    static float[] MakeDisc(SInfluenceSpreaderSettings settings)
    {
        int radius = settings.SpreadingRadius, reach = radius + 1, side = 2 * reach + 1;
        var disc = new float[side * side];
        for (int i = 0; i < disc.Length; i++)
        {
            var (x, y) = (i % side - reach, i / side - reach);
            if (x * x + y * y <= radius * radius + 1) disc[i] = PropagationFormula(MathF.Sqrt(x * x + y * y), radius, settings) is > 0 and var amount ? amount : 0;
        }
        return disc;
    }

    /// <summary>All of it where the unit stands, nothing at the radius.</summary>
    static float PropagationFormula(float distance, float radius, SInfluenceSpreaderSettings settings)
    {
        float near = (radius - distance) / radius;
        return settings.MaxScope * settings.propagationMethod switch
        {
            EInfluencePropagationMethod.logarithmic => MathF.Log(radius - distance) / MathF.Log(radius),
            EInfluencePropagationMethod.Linear => near,
            EInfluencePropagationMethod.Power2 => near * near,
            EInfluencePropagationMethod.Power4 => near * near * near * near,
            _ => 0,
        };
    }

    /// <summary>Nothing is anywhere.</summary>
    void Forget() => (m_Left, m_Right, m_Bottom, m_Top) = (m_Width, -1, m_Height, -1);

    void Include(int left, int bottom, int right, int top)
    {
        if (left < m_Left) m_Left = left;
        if (right > m_Right) m_Right = right;
        if (bottom < m_Bottom) m_Bottom = bottom;
        if (top > m_Top) m_Top = top;
    }
}
