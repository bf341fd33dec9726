namespace PawBrawl.Match.Rules;

/// <summary>What a place in the arena is for; All is for the start of any match.</summary>
public enum EArenaSpawnType { None = -1, FreeForAll, TeamVersus, All, Respawn, Count }
