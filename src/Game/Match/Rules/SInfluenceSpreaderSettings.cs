namespace PawBrawl.Match.Rules;

/// <summary>How strongly a unit holds the land around it.</summary>
/// <param name="SpreadingRadius">In cells of the map.</param>
/// <param name="MaxScope">Where it stands, and the most it ever comes to on a cell.</param>
public readonly record struct SInfluenceSpreaderSettings(int SpreadingRadius, EInfluencePropagationMethod propagationMethod, float MaxScope);
