namespace PawBrawl.Engine.Sound.Synthesis;

enum EFilter { LowPass, BandPass, HighPass }

/// <summary>A filter of two poles that may be moved while sound runs through it.</summary>
struct SweptFilter
{
    float m_State1, m_State2, m_Damping, m_A1, m_A2, m_A3;

    /// <summary>What a filter of one pole takes in of each new sample to begin falling off at a frequency.</summary>
    public static float OnePole(double hertz) => (float)(1 - Math.Exp(-2 * Math.PI * hertz / SoundFormat.SampleRate));

    public void Tune(float hertz, float resonance)
    {
        var g = MathF.Tan(MathF.PI * Math.Clamp(hertz, 15, SoundFormat.SampleRate * .45f) / SoundFormat.SampleRate);
        m_Damping = 1 / resonance;
        m_A1 = 1 / (1 + g * (g + m_Damping));
        m_A2 = g * m_A1;
        m_A3 = g * m_A2;
    }

    public float Run(float x, EFilter kind)
    {
        var v3 = x - m_State2;
        var v1 = m_A1 * m_State1 + m_A2 * v3;
        var v2 = m_State2 + m_A2 * m_State1 + m_A3 * v3;
        m_State1 = 2 * v1 - m_State1;
        m_State2 = 2 * v2 - m_State2;
        return kind switch
        {
            EFilter.LowPass => v2,
            EFilter.BandPass => m_Damping * v1,
            _ => x - m_Damping * v1 - v2,
        };
    }
}
