using PawBrawl.Backend.Requests;
using PawBrawl.Data.Creatures;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Online.Analytics;

/// <summary>
/// A match, seen by its player: gathered while it runs and told as one event at its end. All places are points on the ground, x
/// and z of the world.
/// </summary>
public sealed partial class AmplitudeAnalytics
{
    const string c_Won = "won";

    readonly Dictionary<string, object?> m_GameCompletedEvent = [];
    readonly AvatarAnalyticsData m_AvatarData = new();
    readonly Dictionary<EUnitType, BuddyAnalyticsData> m_BuddyData = [];
    readonly Dictionary<EWeapon, WeaponAnalyticsData> m_WeaponData = [];
    readonly AvatarHeatmapAnalyticsData m_AvatarHeatmapData = new();
    readonly CrystalHeatmapAnalyticsData m_CrystalsHeatmapData = new();
    readonly Dictionary<EUnitType, BuddyHeatmapAnalyticsData> m_BuddyHeatmapData = [];
    readonly Dictionary<EWeapon, WeaponHeatmapAnalyticsData> m_WeaponsHeatmapData = [];
    bool m_InGameCollectEnabled = true;

    bool IsCollecting => IsAvailable && m_InGameCollectEnabled;

    /// <summary>Lessons are no matches.</summary>
    public void SetInGameCollect(bool enabled) => m_InGameCollectEnabled = enabled;

    /// <summary>Forgets the match.</summary>
    public void ResetVariables()
    {
        if (!m_Inited) return;
        m_AvatarData.ClearData();
        m_AvatarHeatmapData.ClearData();
        m_CrystalsHeatmapData.ClearData();
        m_GameCompletedEvent.Clear();
        m_BuddyData.Clear();
        m_WeaponData.Clear();
        m_BuddyHeatmapData.Clear();
        m_WeaponsHeatmapData.Clear();
        (m_FPSDipTotalDuration, m_LatencyIncreasedCounter) = (0, 0);
    }

    /// <summary>A match begins; what the player brings is told right after.</summary>
    public void SendGameStarted(string matchId, long totalPlayers, int teamCount, EPawBrawlMap map, EMatchmakingRange mmRange, string matchType, int t1BotCount, double duration,
        int t2BotCount, int teamNumber)
    {
        if (!IsCollecting) return;
        ResetVariables();
        Send("GameStarted", ("waiting_duration", m_MatchmakingDuration), ("match_id", matchId), ("match_type", matchType), ("map_id", map.ToString()), ("matchmaking_range", mmRange),
            ("bot_count_t1", t1BotCount), ("bot_count_t2", t2BotCount), ("team_number", teamNumber), ("team_count", teamCount));
        m_GameCompletedEvent["match_id"] = matchId;
        m_GameCompletedEvent["map_id"] = map.ToString();
        m_GameCompletedEvent["matchmaking_range"] = mmRange;
        m_AvatarData.LogTeamNumber(teamNumber);
    }

    public void SendGameStartFailed(double duration, string reason, EPawBrawlMap map, EMatchmakingRange mmRange)
    {
        if (IsCollecting) Send("GameStartFailed", ("waiting_duration", m_MatchmakingDuration), ("map_id", map.ToString()), ("reason", WithoutAddresses(reason)), ("matchmaking_range", mmRange));
    }

    /// <param name="matchDuration">Seconds that the match was to last.</param>
    /// <param name="outcome">"won" or "lost".</param>
    public void SendGameCompleted(double matchDuration, string outcome, int endGameCrystals, float postMu, float postSigma, string matchType, int t1BotCount, int t2BotCount)
    {
        if (!IsCollecting) return;
        if (outcome.Contains(c_Won)) AddToUserProperty("pb_number_of_matches_won", 1);
        AddToUserProperty("pb_number_of_matches_played", 1);
        var report = m_GameCompletedEvent;
        report["match_duration"] = matchDuration;
        report["match_outcome"] = outcome;
        report["post_ranking_mu_score"] = postMu;
        report["post_ranking_sigma_score"] = postSigma;
        report["session_end_reason"] = "session_completed";
        report["bot_count_t1"] = t1BotCount;
        report["bot_count_t2"] = t2BotCount;
        report["match_type"] = matchType;
        report["end_game_crystals"] = endGameCrystals;
        EndFPSDip();
        report["total_low_fps_duration"] = m_FPSDipTotalDuration;
        report["high_latency_warning_counter"] = m_LatencyIncreasedCounter;
        int crystals = 0;
        foreach (var unit in (IEnumerable<BaseUnitAnalyticsData>)[m_AvatarData, .. m_BuddyData.Values])
        {
            unit.StopAllDurationNotClosed(m_CurrentTime);
            unit.PackEvent(report);
            crystals += unit.TotalCrystals;
        }
        foreach (var weapon in m_WeaponData.Values) weapon.PackEvent(report);
        foreach (var places in (IEnumerable<BaseHeatmapAnalyticsData>)[m_AvatarHeatmapData, m_CrystalsHeatmapData, .. m_BuddyHeatmapData.Values, .. m_WeaponsHeatmapData.Values])
            places.PackEvent(report);
        report["total_crystals_gathered"] = crystals;
        LogEvent("GameCompleted", report);
        ResetVariables();
    }

    // What the player brings.
    public void LogBuddyInfo(EUnitType unit, FriendlyID? buddy, FriendlyID? skin)
    {
        if (!IsCollecting) return;
        string name = unit.ToString();
        if (buddy == null || unit is EUnitType.Avatar or EUnitType.None) TQLog.Error("Unit type is invalid : " + name);
        else if (m_BuddyData.ContainsKey(unit)) TQLog.Error("Unit already added : " + name);
        else
        {
            name = name.ToLowerInvariant();
            m_GameCompletedEvent[name] = (string)buddy;
            m_GameCompletedEvent[name + "_skin"] = skin == buddy ? "default" : (string?)skin;
            (m_BuddyData[unit] = new()).LogBuddyInfo(unit);
            (m_BuddyHeatmapData[unit] = new()).LogBuddyInfo(unit);
        }
    }

    public void LogWeaponInfo(EWeapon type, FriendlyID? weapon)
    {
        if (!IsCollecting) return;
        if (m_WeaponData.ContainsKey(type)) TQLog.Error("Weapon type already added : " + type);
        else if (type == EWeapon.None || weapon == null) TQLog.Error("Logging of default weapon");
        else AddWeapon(type, weapon);
    }

    public void LogUltimateInfo(string name)
    {
        if (IsCollecting) AddWeapon(EWeapon.Ultimate, name);
    }

    public void LogPreRankingScore(float mu, float sigma)
    {
        if (!IsAvailable) return;
        m_GameCompletedEvent["pre_ranking_mu_score"] = mu;
        m_GameCompletedEvent["pre_ranking_sigma_score"] = sigma;
    }

    public void LogBotDifficulty(float difficulty)
    {
        if (IsAvailable) m_GameCompletedEvent["bot_difficulty"] = difficulty;
    }

    // What happens. Things that belong to none of the player's units are passed over.
    public void StartDuration(EUnitType unit, EDurationType type) => DataOf(unit)?.StartDuration(type, m_CurrentTime);
    public void EndDuration(EUnitType unit, EDurationType type) => DataOf(unit)?.EndDuration(type, m_CurrentTime);
    public void AbortDuration(EUnitType unit, EDurationType type) => DataOf(unit)?.AbortDuration(type);
    public void AddDuration(EUnitType unit, EDurationType type, double seconds) => DataOf(unit)?.AddDuration(type, seconds);

    public void LogCount(EUnitType unit, ECountType type, int quantity, float x, float y)
    {
        if (DataOf(unit) is not { } data) return;
        data.LogCount(type, quantity);
        if (unit != EUnitType.Avatar) m_BuddyHeatmapData[unit].LogHeatMap(type, x, y);
        else if (type == ECountType.CrystalsHarvested) m_CrystalsHeatmapData.LogCrystalsHarvested(x, y);
        else if (type == ECountType.CrystalsCollected) m_CrystalsHeatmapData.LogCrystalsCollected(x, y);
        else m_AvatarHeatmapData.LogHeatMap(type, x, y);
    }

    /// <param name="name">Who knocked the avatar out.</param>
    public void LogKilledBy(string name)
    {
        if (IsCollecting) m_AvatarData.LogKilledBy(name);
    }

    /// <param name="name">Whom the avatar knocked out.</param>
    public void LogKill(string name)
    {
        if (IsCollecting) m_AvatarData.LogKilledWho(name);
    }

    public void LogWeaponCount(EWeapon weapon, float x, float y)
    {
        if (DataOf(weapon) is not { } data) return;
        data.LogWeaponCount();
        m_WeaponsHeatmapData[weapon].LogWeaponHeatmap(x, y);
    }

    public void LogUltimateCount(float x, float y) => LogWeaponCount(EWeapon.Ultimate, x, y);
    public void LogWeaponKOCount(EWeapon weapon) => DataOf(weapon)?.LogWeaponKOCount();
    public void LogWeaponDamageCount(EWeapon weapon, int damage) => DataOf(weapon)?.LogWeaponDamage(damage);

    /// <summary>To be called from time to time.</summary>
    public void LogPlayerLocationHeatmap(float x, float y)
    {
        if (IsCollecting) m_AvatarHeatmapData.LogAvatarLocation(x, y);
    }

    void AddWeapon(EWeapon type, string name)
    {
        (m_WeaponData[type] = new()).LogWeaponInfo(type, name);
        (m_WeaponsHeatmapData[type] = new()).LogWeaponInfo(type);
    }

    BaseUnitAnalyticsData? DataOf(EUnitType unit)
    {
        if (!IsCollecting) return null;
        if (unit == EUnitType.Avatar) return m_AvatarData;
        if (unit is not (>= EUnitType.Buddy1 and <= EUnitType.Buddy3)) return null;
        if (m_BuddyData.TryGetValue(unit, out var data)) return data;
        TQLog.Error("You need to call LogBuddyInfo() to collect buddy data");
        return null;
    }

    WeaponAnalyticsData? DataOf(EWeapon weapon)
    {
        if (!IsCollecting) return null;
        if (m_WeaponData.TryGetValue(weapon, out var data)) return data;
        TQLog.Error(weapon == EWeapon.Ultimate ? "You need to call LogUltimateInfo() to collect ultimate data" : "You need to call LogWeaponInfo() to collect weapon data");
        return null;
    }
}
