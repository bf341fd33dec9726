namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>What every clip goes through once its layers are added up.</summary>
static class ClipFinish
{
    static readonly float s_OffsetPole = 1 - SweptFilter.OnePole(20);

    /// <summary>No clip is louder than this.</summary>
    static readonly float s_Top = Decibels.ToGain(-1.2);

    /// <summary>Takes out what lies below hearing, above all a constant offset.</summary>
    public static void RemoveOffset(Span<float> samples, bool isLoop)
    {
        float last = 0, level = 0;
        for (var round = isLoop ? 0 : 1; round < 2; round++)      // what comes before the start of a loop is its end
        {
            foreach (ref var sample in samples)
            {
                var now = sample;
                level = now - last + s_OffsetPole * level;
                last = now;
                if (round == 1) sample = level;
            }
        }
    }

    /// <summary>Cuts the silent end off and closes softly.</summary>
    public static float[] Trim(float[] samples, double keep, double floor)
    {
        var silent = Peak(samples) * Decibels.ToGain(floor);
        var length = samples.Length;
        while (length > 64 && Math.Abs(samples[length - 1]) < silent) length--;

        length = Math.Min(samples.Length, length + (int)(keep * SoundFormat.SampleRate));
        var trimmed = samples[..length];
        var close = Math.Min(length, SoundFormat.SampleRate / 250);
        for (var i = 0; i < close; i++) trimmed[length - 1 - i] *= i / (float)close;
        return trimmed;
    }

    /// <summary>Rounds the highest peaks off, which makes short blows fuller at the same height.</summary>
    public static void Press(Span<float> samples, double by)
    {
        var gain = (float)by / Peak(samples);
        foreach (ref var sample in samples) sample = MathF.Tanh(sample * gain);
    }

    /// <summary>Brings a clip to its loudness; what would rise above -1 dB is turned down for a moment.</summary>
    public static void Level(Span<float> samples, double loudness)
    {
        var gain = Decibels.ToGain(loudness - Loudness.Loudest(samples));
        foreach (ref var sample in samples) sample *= gain;
        if (Peak(samples) > s_Top) Limit(samples);
    }

    static float Peak(ReadOnlySpan<float> samples)
    {
        var peak = 1e-9f;
        foreach (var sample in samples) peak = Math.Max(peak, Math.Abs(sample));
        return peak;
    }

    static void Limit(Span<float> samples)
    {
        const int ahead = SoundFormat.SampleRate / 500;
        const float recover = 1 / (.05f * SoundFormat.SampleRate);

        var allowed = new float[samples.Length];
        for (var i = 0; i < samples.Length; i++) allowed[i] = Math.Min(1, s_Top / Math.Max(Math.Abs(samples[i]), 1e-9f));
        var least = LeastAhead(allowed, ahead);
        var gain = 1f;
        for (var i = 0; i < samples.Length; i++)
        {
            gain = least[i] < gain ? Math.Max(least[i], gain - 3f / ahead) : Math.Min(least[i], gain + recover);
            samples[i] = Math.Clamp(samples[i] * gain, -s_Top, s_Top);
        }
    }

    /// <summary>The least value between each place and so many places after it.</summary>
    static float[] LeastAhead(float[] values, int ahead)
    {
        var least = new float[values.Length];
        var candidates = new int[values.Length];
        int first = 0, end = 0;
        for (var i = values.Length - 1; i >= 0; i--)
        {
            while (end > first && values[candidates[end - 1]] >= values[i]) end--;
            candidates[end++] = i;
            while (candidates[first] > i + ahead) first++;
            least[i] = values[candidates[first]];
        }
        return least;
    }
}
