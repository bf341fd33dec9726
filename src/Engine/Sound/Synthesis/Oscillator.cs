namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>The plain waves, free of the false tones that bare jumps would add.</summary>
static class Oscillator
{
    /// <summary>Rounds a jump of the wave off over the sample before and after it.</summary>
    public static double Smooth(double phase, double speed)
    {
        if (phase < speed)
        {
            phase /= speed;
            return phase + phase - phase * phase - 1;
        }
        if (phase > 1 - speed)
        {
            phase = (phase - 1) / speed;
            return phase * phase + phase + phase + 1;
        }
        return 0;
    }

    /// <summary>A tone that never moves: no sine for every sample.</summary>
    public static void Steady(Span<float> into, double hertz, double phase, float gain)
    {
        var angle = 2 * Math.PI * hertz / SoundFormat.SampleRate;
        var (turnY, turnX) = Math.SinCos(angle);
        var (sine, cosine) = Math.SinCos(2 * Math.PI * phase);
        for (var i = 0; i < into.Length; i++)
        {
            into[i] += (float)sine * gain;
            (sine, cosine) = (sine * turnX + cosine * turnY, cosine * turnX - sine * turnY);
        }
    }

    /// <param name="hertz">Frequency at a time in seconds; read every few samples, or once when <paramref name="still"/>.</param>
    public static void Run(Span<float> into, ESource wave, Func<double, double> hertz, bool still, double phase, double width, float gain)
    {
        if (phase == 0) phase = wave switch { ESource.Triangle => .25, ESource.Saw => .5, _ => 0 };     // begin where the wave is at rest
        var sum = wave == ESource.Triangle ? phase < .5 ? 4 * phase - 1 : 3 - 4 * phase : 0;
        var speed = 0.0;
        for (var i = 0; i < into.Length; i++)
        {
            if (i == 0 || !still && i % RecipeRenderer.Step == 0) speed = Math.Min(hertz(i / (double)SoundFormat.SampleRate) / SoundFormat.SampleRate, .45);
            phase += speed;
            if (phase >= 1) phase -= 1;
            into[i] += gain * (float)(wave switch
            {
                ESource.Sine => Math.Sin(2 * Math.PI * phase),
                ESource.Saw => (2 * phase - 1 - Smooth(phase, speed)) * .6,
                ESource.Square => (Pulse(phase, speed, width) - (2 * width - 1)) * .5,
                _ => sum = sum * (1 - speed * .05) + 4 * speed * Pulse(phase, speed, width),
            });
        }
    }

    static double Pulse(double phase, double speed, double width)
    {
        var falls = phase + 1 - width;
        if (falls >= 1) falls -= 1;
        return (phase < width ? 1 : -1) + Smooth(phase, speed) - Smooth(falls, speed);
    }
}
