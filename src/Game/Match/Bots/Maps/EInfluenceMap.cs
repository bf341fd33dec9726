namespace PawBrawl.Match.Bots.Maps;

/// <summary>What a map can be about. Waits for its first user: there are maps of teams only.</summary>
public enum EInfluenceMap { None = -1, Crystal, Team, Count }
