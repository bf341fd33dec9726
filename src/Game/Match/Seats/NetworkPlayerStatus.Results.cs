using PawBrawl.App.Flow;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Units;
using PawBrawl.Online.Matchmaking;
using TQMulti.Data;

namespace PawBrawl.Match.Seats;

/// <summary>What was done from this seat, and what came of it. The host counts, every peer reads.</summary>
public sealed partial class NetworkPlayerStatus
{
    const string c_CrystalReward = "Crystal";

    int m_TotalCrystals;

    /// <summary>Whose turn it is to lose a crystal.</summary>
    EUnitType m_ReductionProgress = EUnitType.Avatar;

    readonly Dictionary<EUnitType, PerformanceTracker> m_PerformanceTrackers = [];

    /// <summary>On the host, once the fight has begun.</summary>
    public PerformanceTracker? VoduzPerformanceTracker => m_PerformanceTrackers.GetValueOrDefault(EUnitType.Avatar);

    /// <summary>For the host, at the end: from now on every peer knows what the avatars did.</summary>
    public static void SaveAllPerformanceTrackers()
    {
        foreach (var seat in s_NetworkPlayerStatusList)
            if (seat.HasStateAuthority) seat.SavePerformanceTracker();
    }

    /// <summary>None without a seat.</summary>
    public static PlayerStatusData[]? GetAllPlayerStatusDatas() => s_NetworkPlayerStatusList.Count == 0 ? null : [.. s_NetworkPlayerStatusList.Select(static seat => seat.GetPlayerDatas())];

    /// <summary>For the host: a buddy that is called again goes on where it left off.</summary>
    public PerformanceTracker GetPerformanceTracker(UnitNetworker unit) =>
        m_PerformanceTrackers.TryGetValue(unit.Unit, out var tracker) ? tracker : m_PerformanceTrackers[unit.Unit] = new(unit, MatchmakingData.Map);

    public int GetCrystal(EUnitType unit) => StatsDict.TryGetValue(unit, out var stats) ? stats.NbCrystal : 0;
    public int GetTotalCrystal() => StatsDict.Values.Sum(static stats => stats.NbCrystal);

    public void AddCrystal(EUnitType unit, int amount)
    {
        if (!StatsDict.TryGetValue(unit, out var stats)) return;
        stats.NbCrystal += amount;
        m_TotalCrystals += amount;
    }

    public void AddKill(EUnitType unit)
    {
        if (StatsDict.TryGetValue(unit, out var stats)) stats.NbKill++;
    }

    public void AddDeath(EUnitType unit)
    {
        if (StatsDict.TryGetValue(unit, out var stats)) stats.NbDeath++;
    }

    /// <summary>Takes crystals from the avatar and the buddies in turn, one each.</summary>
    public void ReduceTotalCrystal(int amount)
    {
        while (amount > 0 && m_TotalCrystals > 0)
        {
            if (GetCrystal(m_ReductionProgress) > 0)
            {
                AddCrystal(m_ReductionProgress, -1);
                amount--;
            }
            m_ReductionProgress = m_ReductionProgress == EUnitType.Buddy3 ? EUnitType.Avatar : m_ReductionProgress + 1;
        }
    }

    /// <summary>Nobody in the team has more; equals all lead.</summary>
    public bool IsLeading(int crystals) => crystals != 0 && !s_NetworkPlayerStatusList.Exists(other => other != this && other.Team == Team && other.GetTotalCrystal() > crystals);

    /// <summary>Nobody at all has a better score.</summary>
    public bool IsCurrentMVP(int score) => score != 0 && !s_NetworkPlayerStatusList.Exists(other => other != this && other.TotalScore > score);

    /// <summary>What was done stays as it is; told again, it changes nothing. The score is the one by which crystals are shared, whoever steered the avatar: the crown stands beside who has the bonus.</summary>
    public void SavePerformanceTracker()
    {
        foreach (var (unit, tracker) in m_PerformanceTrackers)
        {
            if (!StatsDict.TryGetValue(unit, out var stats)) continue;
            foreach (var (stat, value) in tracker.Stats)
                if (!stats.PTrackerStats.Contains(stat)) stats.PTrackerStats.Set(stat, (int)value);
            if (unit == EUnitType.Avatar && !stats.PTrackerStats.Contains(EPTStat.TotalScore)) stats.PTrackerStats.Set(EPTStat.TotalScore, tracker.GetScore(isPlayers: false));
        }
    }

    /// <summary>What the services paid this player. None until they have answered, and for others.</summary>
    public int? GetCrystalRewardFromServer() => EndGameRewardsManager.FetchLastRewards(resetData: false) is { } rewards && rewards.PlayerId == PlayFabID
        ? rewards.Rewards?.Find(static reward => reward.FriendlyId == c_CrystalReward)?.Amount : null;

    public PlayerStatusData GetPlayerDatas()
    {
        int collected = GetTotalCrystal(), rewarded = GetCrystalRewardFromServer() ?? (IsUnbooked ? 0 : RewardedCrystals);
        return new()
        {
            PlayerName = PlayerName, Team = Team, IsBot = IsBot, Ultimate = Ultimate, Weapon = Weapon,
            Buddy1 = FriendlyID.Get(Buddy1), BuddySkin1 = FriendlyID.Get(BuddySkin1),
            Buddy2 = FriendlyID.Get(Buddy2), BuddySkin2 = FriendlyID.Get(BuddySkin2),
            Buddy3 = FriendlyID.Get(Buddy3), BuddySkin3 = FriendlyID.Get(BuddySkin3),
            AvatarThumbnail = AvatarThumbnail, SkinConfigData = SkinConfigData,
            CollectedCrystal = collected,
            RewardedCrystal = rewarded,
            WasIdle = WasIdle,
            IsUnbooked = IsUnbooked,
            // It is a part of what was paid, and some matches pay nothing.
            RewardedCrystalsBonus = PBFTUEManager.IsFirstGameVSBot ? 0 : Math.Min(RewardedCrystalsBonus, rewarded),
            IsMainPlayer = VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer.NetworkPlayerStatus == this,
            IsInLeadingTeam = GlobalScoreManager.Instance.Live()?.CurrentLeadingTeam == Team,
            IsLeading = IsLeading(collected),
            IsMVP = IsCurrentMVP(TotalScore),
            UnitStats = StatsDict.ToDictionary(static unit => unit.Key, static unit => new PlayerStatusData.SStats(unit.Value)),
        };
    }

    /// <summary>The services have answered that he gets nothing for what he did.</summary>
    bool IsUnbooked => RewardedCrystals > 0 && EndGameRewardsManager.FetchLastRewards(resetData: false) is { Rewards: [] } rewards && rewards.PlayerId == PlayFabID;

    int TotalScore => StatsDict.TryGetValue(EUnitType.Avatar, out var stats) && stats.PTrackerStats.TryGet(EPTStat.TotalScore, out int score) ? score : 0;
}
