namespace PawBrawl.Engine.Sound;

/// <summary>Recorded sound, one side, 16 bits a sample.</summary>
sealed class SampleData
{
    readonly short[] m_Samples;      // one more than the sound has, so that a reader between two samples never runs out
    readonly float m_Scale;

    public SampleData(ReadOnlySpan<float> samples, bool isLoop)
    {
        var peak = 1e-9f;
        foreach (var sample in samples) peak = Math.Max(peak, Math.Abs(sample));
        m_Scale = peak / short.MaxValue;
        m_Samples = new short[samples.Length + 1];
        for (var i = 0; i < samples.Length; i++) m_Samples[i] = (short)MathF.Round(samples[i] / m_Scale);
        if (isLoop) m_Samples[^1] = m_Samples[0];
        IsLoop = isLoop;
    }

    public int Length => m_Samples.Length - 1;
    public bool IsLoop { get; }

    public int Read(ref long position, long speed, Span<float> into) => Read(ref position, speed, into, IsLoop);

    /// <summary>Reads at a speed, from a position that moves on. Both count samples in 32 bits and their fractions in 32 more.</summary>
    /// <param name="again">Whether it begins again at its end.</param>
    /// <returns>How many were written; fewer than asked for at the end.</returns>
    public int Read(ref long position, long speed, Span<float> into, bool again)
    {
        var written = 0;
        var end = (long)Length << 32;
        while (written < into.Length)
        {
            if (position >= end)
            {
                if (!again) break;
                position %= end;
            }
            var count = (int)Math.Min(into.Length - written, (end - position + speed - 1) / speed);
            ReadStraight(position, speed, into.Slice(written, count));
            position += speed * count;
            written += count;
        }
        return written;
    }

    void ReadStraight(long position, long speed, Span<float> into)
    {
        const float fraction = 1f / (1 << 24);
        var samples = m_Samples;
        var scale = m_Scale;
        for (var i = 0; i < into.Length; i++)
        {
            var at = (int)(position >> 32);
            float here = samples[at], next = samples[at + 1];
            into[i] = (here + (next - here) * ((int)((uint)position >> 8) * fraction)) * scale;
            position += speed;
        }
    }
}
