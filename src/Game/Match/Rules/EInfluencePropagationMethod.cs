namespace PawBrawl.Match.Rules;

/// <summary>How a unit's influence falls off with the distance.</summary>
public enum EInfluencePropagationMethod { None = -1, logarithmic, Linear, Power2, Power4 }
