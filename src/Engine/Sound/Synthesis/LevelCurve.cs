namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>A layer's level over time: attack, hold, then a fade, a held level with release, or the source's own ending.</summary>
readonly struct LevelCurve(SoundLayer layer, double stretch, double held, bool looped, double tremolo)
{
    /// <summary>Samples over which a sound with its own ending is closed.</summary>
    const int c_Close = 240;

    readonly bool m_Natural = layer.Decay == null && !layer.IsHeld && (layer.RingsOut || layer.Source is ESource.Part or ESource.Voice);

    public void Apply(Span<float> samples)
    {
        var next = (float)At(0);
        for (var from = 0; from < samples.Length; from += RecipeRenderer.Step)
        {
            var level = next;
            next = (float)At((from + RecipeRenderer.Step) / (double)SoundFormat.SampleRate);
            var rise = (next - level) / RecipeRenderer.Step;
            foreach (ref var sample in samples[from..Math.Min(samples.Length, from + RecipeRenderer.Step)])
            {
                sample *= level;
                level += rise;
            }
        }
        if (!m_Natural) return;

        var close = Math.Min(samples.Length, c_Close);
        for (var i = 0; i < close; i++) samples[samples.Length - 1 - i] *= i / (float)close;
    }

    double At(double time)
    {
        var attack = Math.Max(layer.Attack * (m_Natural ? 1 : stretch), .0004);
        var level = time < attack ? time / attack : 1;
        if (attack > .03) level *= level;       // a slow swell begins softly

        var since = time - attack - layer.Hold * stretch;
        var decay = (layer.Decay ?? .2) * stretch;
        if (layer.IsHeld)
        {
            if (since > 0) level *= layer.Sustain + (1 - layer.Sustain) * Math.Exp(-layer.Steepness * since / decay);
            if (!looped && time > held) level *= Math.Max(0, 1 - (time - held) / layer.Release);
        }
        else if (!m_Natural && since > 0)
        {
            var silent = Math.Exp(-layer.Steepness);
            level = (Math.Exp(-layer.Steepness * Math.Min(1, since / decay)) - silent) / (1 - silent);
        }
        return tremolo > 0 ? level * (1 - layer.TremoloDepth * (.5 - .5 * Math.Cos(2 * Math.PI * tremolo * time))) : level;
    }
}
