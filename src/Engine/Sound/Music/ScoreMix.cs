namespace PawBrawl.Engine.Sound.Music;

/// <summary>What a parameter does to a piece: a label sets layers, tempo and form; a number fades layers in or out.</summary>
sealed class ScoreMix
{
    public required string Parameter { get; init; }

    /// <summary>None for a number.</summary>
    public string? Label { get; init; }

    /// <summary>The numbers at which it begins to act and acts in full.</summary>
    public double From, To;

    /// <summary>None keeps the first.</summary>
    public ScoreForm? Form;
    public double Tempo = 1;

    /// <summary>0 clear to 1 under water.</summary>
    public double Muffle;

    /// <summary>dB by layer; minus infinity is off.</summary>
    public Dictionary<string, double> Layers { get; } = [];

    public bool IsRamp => Label == null;
}
