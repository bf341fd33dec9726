namespace PawBrawl.Online.Matchmaking;

/// <summary>Everybody for himself, or two teams. Rule sets store the numbers.</summary>
public enum EArenaGameMode { None = -1, FreeForAll, TeamVersus, Count }
