namespace PawBrawl.Match.Arena;

/// <summary>Always the same kind again, or what each pickup cycle deals.</summary>
public enum ESpawnerMode { None = -1, Fixed, Cycling, Count }
