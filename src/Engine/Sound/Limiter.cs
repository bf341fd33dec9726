using PawBrawl.Engine.Sound.Synthesis;

namespace PawBrawl.Engine.Sound;

/// <summary>
/// Keeps the sum below -1 dB. It hears a moment ahead and turns down in a straight line before a peak arrives,
/// so nothing is ever cut off.
/// </summary>
sealed class Limiter
{
    /// <summary>Samples that it hears ahead.</summary>
    const int c_Ahead = 64;

    /// <summary>Share of the way back to full level in each stretch of that length.</summary>
    const float c_Recover = .02f;

    static readonly float s_Top = Decibels.ToGain(-1);

    readonly float[] m_Left = new float[c_Ahead], m_Right = new float[c_Ahead];
    float m_Gain = 1, m_Allowed = 1;

    /// <summary>dB by which it turned down at most.</summary>
    public double Most { get; private set; }

    public void Run(Span<float> left, Span<float> right)
    {
        for (var from = 0; from < left.Length; from += c_Ahead) RunStretch(left.Slice(from, c_Ahead), right.Slice(from, c_Ahead));
    }

    /// <summary>Gives out the stretch heard before, ending at a gain that suits the new one too.</summary>
    void RunStretch(Span<float> left, Span<float> right)
    {
        var peak = s_Top;
        for (var i = 0; i < c_Ahead; i++) peak = Math.Max(peak, Math.Max(Math.Abs(left[i]), Math.Abs(right[i])));
        var allowed = s_Top / peak;
        var next = Math.Min(Math.Min(allowed, m_Allowed), m_Gain + (1 - m_Gain) * c_Recover);
        var step = (next - m_Gain) / c_Ahead;
        for (var i = 0; i < c_Ahead; i++)
        {
            var gain = m_Gain + step * i;
            (left[i], m_Left[i]) = (m_Left[i] * gain, left[i]);
            (right[i], m_Right[i]) = (m_Right[i] * gain, right[i]);
        }
        m_Gain = next;
        m_Allowed = allowed;
        Most = Math.Max(Most, -Decibels.FromGain(next));
    }
}
