namespace PawBrawl.Match.Arena;

/// <summary>Places of an arena that share what a pickup cycle deals: the mandatory kinds come once in each set.</summary>
public enum EPickupSet { None = -1, Red, Blue, Count }
