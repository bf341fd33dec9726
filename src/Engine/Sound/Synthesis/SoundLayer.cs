namespace PawBrawl.Engine.Sound.Synthesis;

enum ESource { Sine, Triangle, Saw, Square, Noise, Pink, Grain, Pluck, Struck, Voice, Part }

/// <summary>One layer of a recipe: a source and how it is bent, shaped and repeated. Times are seconds, levels dB.</summary>
sealed class SoundLayer
{
    public required ESource Source { get; init; }

    /// <summary>The struck body or the building part that is played.</summary>
    public required string Name { get; init; }

    public Throat? Throat { get; init; }
    public string Words { get; init; } = "";

    /// <summary>The layers of a building part; set once the whole text is read.</summary>
    public List<SoundLayer> Part { get; set; } = [];

    public Sweep? Frequency, LowPass, HighPass, BandPass, GrainRate;
    public double Resonance = .8, Drive, Ring = .5, Brightness = 1, PulseWidth = .5;

    /// <summary>The only recording that has it, from 1; 0 for all.</summary>
    public int Take;

    /// <summary>Hz, played in turn.</summary>
    public double[] Played = [];
    public double NoteStep, HalfTones, RandomHalfTones, RandomGain;

    public double Attack = .001, Hold, Sustain, Release = .05, Steepness = 5, Gain, Start, Stretch = 1;

    /// <summary>None leaves the source its own ending.</summary>
    public double? Decay;

    public double VibratoHertz, VibratoCents, TremoloHertz, TremoloDepth, UnisonCents;
    public int Unison = 1, Repeats = 1;

    /// <summary>Between two repeats, or the time within which they all fall when scattered.</summary>
    public double RepeatTime;
    public bool Scattered;

    public bool IsHeld => Sustain > 0;
    public bool IsNoise => Source is ESource.Noise or ESource.Pink or ESource.Grain;
    public bool RingsOut => Source is ESource.Pluck or ESource.Struck;

    /// <summary>Whether the sum of a part is treated as one sound instead of adding its layers as they are.</summary>
    public bool IsShaped => LowPass != null || HighPass != null || BandPass != null || Drive > 0 || Decay != null || IsHeld || TremoloHertz > 0;
}
