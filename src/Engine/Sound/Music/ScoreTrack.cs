namespace PawBrawl.Engine.Sound.Music;

enum ETrack { Melody, Chords, Arpeggio, Bass, Drum }

/// <summary>One instrument of a piece, its place and its level.</summary>
sealed class ScoreTrack
{
    public required string Name { get; init; }

    /// <summary>A building part of the recipes.</summary>
    public required string Instrument { get; init; }

    /// <summary>What the mixes name; several tracks may share one.</summary>
    public required string Layer { get; set; }

    public ETrack Kind;
    public double Gain, Pan, Send = -18;

    /// <summary>Beats between echoes, 0 for none, and dB of the first.</summary>
    public double Echo, EchoGain = -9;

    /// <summary>Seconds between the strings of a chord.</summary>
    public double Strum;

    /// <summary>Lowest note of chords, arpeggios and bass; the note of a drum.</summary>
    public int Lowest = 50;

    public int Octave = 4;

    /// <summary>Seconds in which a held note ends.</summary>
    public double Release = .12;
}
