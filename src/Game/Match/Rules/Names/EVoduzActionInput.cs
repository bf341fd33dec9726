namespace PawBrawl.Match.Rules;

/// <summary>What a player tells his avatar to do.</summary>
public enum EVoduzActionInput { None = -1, Attack, Ultimate, Disabled, Count }
