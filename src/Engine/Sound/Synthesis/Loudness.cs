namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>How loud samples are to the ear, in dB under full scale.</summary>
public static class Loudness
{
    /// <summary>Two poles and two zeros.</summary>
    struct Weighting(double b0, double b1, double b2, double a1, double a2)
    {
        double m_State1, m_State2;

        public double Run(double x)
        {
            var y = b0 * x + m_State1;
            m_State1 = b1 * x - a1 * y + m_State2;
            m_State2 = b2 * x - a2 * y;
            return y;
        }
    }

    /// <param name="window">Seconds that the ear sums up.</param>
    public static double Loudest(ReadOnlySpan<float> samples, double window = .1)
    {
        const int block = 64;
        var head = HeadShelf();
        var bass = BassCut();
        var energies = new float[(samples.Length + block - 1) / block];
        for (var i = 0; i < samples.Length; i++)
        {
            var heard = bass.Run(head.Run(samples[i]));
            energies[i / block] += (float)(heard * heard);
        }

        var width = Math.Max(1, (int)(window * SoundFormat.SampleRate / block));
        double sum = 0, most = 0;
        for (var i = 0; i < energies.Length; i++)
        {
            sum += energies[i];
            if (i >= width) sum -= energies[i - width];
            most = Math.Max(most, sum);
        }
        return -.691 + 10 * Math.Log10(most / (width * block) + 1e-12);
    }

    /// <summary>The head makes high sounds a little louder.</summary>
    static Weighting HeadShelf()
    {
        var angle = 2 * Math.PI * 1500 / SoundFormat.SampleRate;
        var gain = Math.Pow(10, 4 / 40.0);
        var slope = Math.Sin(angle) / 2 * Math.Sqrt(2);
        var cosine = Math.Cos(angle);
        var root = 2 * Math.Sqrt(gain) * slope;
        var a0 = gain + 1 - (gain - 1) * cosine + root;
        return new(
            gain * (gain + 1 + (gain - 1) * cosine + root) / a0, -2 * gain * (gain - 1 + (gain + 1) * cosine) / a0, gain * (gain + 1 + (gain - 1) * cosine - root) / a0,
            2 * (gain - 1 - (gain + 1) * cosine) / a0, (gain + 1 - (gain - 1) * cosine - root) / a0);
    }

    /// <summary>Deep rumble hardly counts.</summary>
    static Weighting BassCut()
    {
        var angle = 2 * Math.PI * 38 / SoundFormat.SampleRate;
        var slope = Math.Sin(angle);
        var cosine = Math.Cos(angle);
        var a0 = 1 + slope;
        return new((1 + cosine) / 2 / a0, -(1 + cosine) / a0, (1 + cosine) / 2 / a0, -2 * cosine / a0, (1 - slope) / a0);
    }
}
