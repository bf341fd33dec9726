using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;

namespace TQMulti.Data;

/// <summary>A player as he stood at the end of a match. Every peer makes its own from the networked records.</summary>
public sealed class PlayerStatusData
{
    public string? PlayerName { get; set; }
    public bool IsBot { get; set; }
    /// <summary>Most crystals of all.</summary>
    public bool IsLeading { get; set; }
    public bool IsMVP { get; set; }
    public bool IsInLeadingTeam { get; set; }
    /// <summary>The player at this program.</summary>
    public bool IsMainPlayer { get; set; }
    public EPawBrawlTeam Team { get; set; }
    public string? Ultimate { get; set; }
    public string? Weapon { get; set; }
    public FriendlyID? Buddy1 { get; set; }
    public FriendlyID? BuddySkin1 { get; set; }
    public FriendlyID? Buddy2 { get; set; }
    public FriendlyID? BuddySkin2 { get; set; }
    public FriendlyID? Buddy3 { get; set; }
    public FriendlyID? BuddySkin3 { get; set; }
    public Sprite? AvatarThumbnail { get; set; }
    /// <summary>How to dress the avatar on the result screens.</summary>
    public AvatarSkinConfigData? SkinConfigData { get; set; }
    public Dictionary<EUnitType, SStats> UnitStats { get; set; } = [];
    public int CollectedCrystal { get; set; }
    public int RewardedCrystal { get; set; }
    public int RewardedCrystalsBonus { get; set; }

    /// <summary>He has hardly taken part, and gets nothing for it.</summary>
    public bool WasIdle { get; set; }

    /// <summary>The services have booked nothing for what he did: another match of his ran at the same time.</summary>
    public bool IsUnbooked { get; set; }

    public SStats VoduzStats => UnitStats[EUnitType.Avatar];
    public SStats Buddy1Stats => UnitStats[EUnitType.Buddy1];
    public SStats Buddy2Stats => UnitStats[EUnitType.Buddy2];
    public SStats Buddy3Stats => UnitStats[EUnitType.Buddy3];

    public sealed class SStats(NetworkedStats stats)
    {
        public int NbKill { get; set; } = stats.NbKill;
        public int NbDeath { get; set; } = stats.NbDeath;
        public int NbCrystal { get; set; } = stats.NbCrystal;
        
        /// <summary>All of them, 0 for what was never done.</summary>
        public Dictionary<EPTStat, int> PTrackerStats { get; set; } = Enumerable.Range(0, (int)EPTStat.Count).Select(static stat => (EPTStat)stat)
            .ToDictionary(static stat => stat, stat => stats.PTrackerStats.TryGet(stat, out int value) ? value : 0);
    }
}
