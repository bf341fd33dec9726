namespace PawBrawl.Match.Skills.Passives;

/// <summary>While what a passive effect works.</summary>
public enum EPassiveEffectCondition { None = -1, IntoWater, Moving, Count }
