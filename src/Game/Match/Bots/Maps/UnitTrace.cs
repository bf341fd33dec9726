using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Bots.Maps;

/// <summary>What one unit does to the cells of an influence map. Only the part of the map in which there is anything is looked at.</summary>
sealed class UnitTrace
{
    readonly int m_Width, m_Height;
    readonly float[] m_Amounts;
    int m_Left, m_Right, m_Bottom, m_Top;
    float m_MaxScope;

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
        var (left, right, bottom, top) = (m_Left, m_Right, m_Bottom, m_Top);
        Forget();
        for (int y = bottom; y <= top; y++)
            for (int x = left; x <= right; x++)
            {
                int cell = x + y * m_Width;
                if (m_Amounts[cell] == 0) continue;
                float amount = Math.Clamp(m_Amounts[cell], -m_MaxScope, m_MaxScope) * (1 - Math.Clamp(momentum, 0, 1));
                values[cell] += amount;
                m_Amounts[cell] = MathF.CopySign(Math.Max(Math.Abs(amount) - autoDecrease, 0), amount);
                if (m_Amounts[cell] != 0) Include(x, y);
            }
    }

    public void Spread(int centreX, int centreY, SInfluenceSpreaderSettings settings, int sign)
    {
        m_MaxScope = settings.MaxScope;
        int radius = settings.SpreadingRadius;
        for (int y = Math.Max(centreY - radius - 1, 0); y <= Math.Min(centreY + radius + 1, m_Height - 1); y++)
            for (int x = Math.Max(centreX - radius - 1, 0); x <= Math.Min(centreX + radius + 1, m_Width - 1); x++)
            {
                int squared = (x - centreX) * (x - centreX) + (y - centreY) * (y - centreY);
                if (squared > radius * radius + 1 || PropagationFormula(MathF.Sqrt(squared), radius, settings) is not (> 0 and var amount)) continue;
                m_Amounts[x + y * m_Width] += sign * amount;
                Include(x, y);
            }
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

    void Include(int x, int y) => (m_Left, m_Right, m_Bottom, m_Top) = (Math.Min(m_Left, x), Math.Max(m_Right, x), Math.Min(m_Bottom, y), Math.Max(m_Top, y));
}
