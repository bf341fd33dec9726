using PawBrawl.Backend.Requests;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Match.Fighters.Buddies;

/// <summary>The rows of the design sheets that describe a buddy in the arena.</summary>
public sealed class PBBuddyData
{
    public PBBuddyData(FriendlyID buddy) => GetStats(buddy);

    /// <summary>A copy, which passive effects change while the buddy is out. None for a species without a row.</summary>
    public BuddyStatsRSD? BuddyStats { get; set; }
    public PawBrawlClassRSD? BuddyClass { get; set; }
    public BuddiesRSD? BuddyBiology { get; set; }

    /// <summary>Reads the rows anew, as they were written.</summary>
    public void GetStats(FriendlyID buddy)
    {
        BuddyStats = BuddyStatsRSD.GetConf(buddy);
        BuddyClass = BuddyStats != null ? PawBrawlClassRSD.GetConf(BuddyStats.ArenaClass) : null;
        BuddyBiology = BuddiesRSD.GetBuddy(buddy);
    }
}
