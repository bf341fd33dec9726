namespace PawBrawl.Online.Matchmaking;

/// <summary>The maps of the arena; LDFTUE is the tutorial's.</summary>
public enum EPawBrawlMap
{
    None = -1, LD02, LD04, LDFTUE, Count,
}
