namespace PawBrawl.Engine.Sound.Synthesis;

/// <summary>How one event sounds. An event may have several recipes, one for each label of a parameter.</summary>
sealed class SoundRecipe
{
    public required string Event { get; init; }

    /// <summary>Tells the recipes of one event apart; empty for the one that plays without a parameter.</summary>
    public required string Variant { get; init; }

    public required SoundFamily Family { get; init; }
    public List<SoundLayer> Layers { get; } = [];

    /// <summary>Seconds of a seamless loop, 0 for a sound that ends.</summary>
    public double Loop;

    public double Gain;
    public double? Send, Longest;
    public int? Takes;

    /// <summary>The piece of music it plays instead of layers, and the label it begins with.</summary>
    public string? Music, MusicLabel;

    public SoundParameter? Parameter;

    /// <summary>Has two recordings, one for each side. What chance decides in them differs, so noise and scattered sounds spread while the rest stays in the middle.</summary>
    public bool IsWide;

    public double Loudness => Family.Loudness + Gain;
}
