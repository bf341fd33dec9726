namespace PawBrawl.Match.Rules;

/// <summary>While what a passive effect works.</summary>
public enum EPassiveEffectCondition { None = -1, IntoWater, Moving, Count }
