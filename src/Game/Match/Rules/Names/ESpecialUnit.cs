namespace PawBrawl.Match.Rules;

/// <summary>Units that skills put into the arena.</summary>
public enum ESpecialUnit { None = -1, RidazovBarrier, PunchingBall, Totem, Count }
