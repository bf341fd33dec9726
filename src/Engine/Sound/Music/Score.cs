namespace PawBrawl.Engine.Sound.Music;

/// <summary>A piece of music: tracks, sections of notes, the orders they are played in, and how parameters mix them.</summary>
sealed class Score
{
    public required string Name { get; init; }
    public double Tempo = 120, Swing, Gain;

    /// <summary>Beats in a bar.</summary>
    public int Meter = 4;

    public List<ScoreTrack> Tracks { get; } = [];
    public Dictionary<string, ScoreSection> Sections { get; } = [];

    /// <summary>Orders of sections. The first is the one played unless a mix names another.</summary>
    public List<ScoreForm> Forms { get; } = [];

    public List<ScoreMix> Mixes { get; } = [];

    /// <summary>Seconds until all sections of the first order have been played.</summary>
    public double Length => Forms[0].Sections.Sum(section => section.Bars) * Meter * 60 / Tempo;
}
