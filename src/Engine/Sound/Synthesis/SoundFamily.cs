namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>Sounds of one kind: all are brought to one loudness and share a bus and a place in the mix.</summary>
sealed class SoundFamily
{
    public required string Name { get; init; }
    public ESoundBus Bus = ESoundBus.Sfx;

    /// <summary>dB under full scale in the loudest tenth of a second.</summary>
    public double Loudness = -20;

    /// <summary>dB into the shared room.</summary>
    public double Send = -60;

    /// <summary>Random half tones and dB, new for each play.</summary>
    public double Vary, VaryGain;

    /// <summary>Recordings to choose from.</summary>
    public int Takes = 1;

    /// <summary>Rounds off the highest peaks, which makes short blows fuller.</summary>
    public double Press;

    /// <summary>Seconds that a sound of this kind may last.</summary>
    public double Longest = 9;

    /// <summary>dB by which the music makes room for it, and by which other sounds of the world do.</summary>
    public double Duck, Hush;
}
