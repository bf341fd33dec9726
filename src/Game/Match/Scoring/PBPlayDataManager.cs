using PawBrawl.Match.Flow;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Seats;
using PawBrawl.Online.Matchmaking;
using TQMulti.Data;

namespace PawBrawl.Match.Scoring;

/// <summary>A finished match, kept for the screens that follow it.</summary>
public sealed class PBPlayDataManager : TQBehaviourManager<PBPlayDataManager>
{
    PlayerStatusData[] m_playerStatusDatas = [];
    Dictionary<EPawBrawlTeam, int> m_TeamsScores = [];
    readonly HashSet<string> m_Deserters = [];

    public IReadOnlyList<PlayerStatusData> PlayerStatusDatas => m_playerStatusDatas;
    [NotSetting] public EArenaGameMode GameMode { get; private set; } = EArenaGameMode.None;
    [NotSetting] public EPawBrawlTeam LeadingTeam { get; private set; } = EPawBrawlTeam.None;

    /// <summary>Ids of the players who were gone before the end.</summary>
    public IReadOnlySet<string> Deserters => m_Deserters;

    public void AddDeserter(string playFabId) => m_Deserters.Add(playFabId);

    /// <summary>As long as the match is still there.</summary>
    public void SaveData()
    {
        NetworkPlayerStatus.SaveAllPerformanceTrackers();
        var (mode, players) = (ServerNetworker.GetGameMode(), NetworkPlayerStatus.GetAllPlayerStatusDatas() ?? []);
        if (GlobalScoreManager.Instance.Live() is { } scores) Keep(mode, players, scores.GetTeamScores(), scores.CurrentLeadingTeam);
        else Keep(mode, players, m_TeamsScores, LeadingTeam);
    }

    public void Keep(EArenaGameMode mode, PlayerStatusData[] players, IReadOnlyDictionary<EPawBrawlTeam, int> scores, EPawBrawlTeam leadingTeam) =>
        (GameMode, m_playerStatusDatas, m_TeamsScores, LeadingTeam) = (mode, players, new(scores), leadingTeam);

    public PlayerStatusData? GetMainPlayerData() => Array.Find(m_playerStatusDatas, static player => player.IsMainPlayer);
    public PlayerStatusData? GetMVPPlayerData() => Array.Find(m_playerStatusDatas, static player => player.IsMVP);

    /// <summary>Where each fights for himself. None when nobody has won.</summary>
    public PlayerStatusData? GetWinner() => GameMode == EArenaGameMode.TeamVersus ? null : Array.Find(m_playerStatusDatas, static player => player.IsInLeadingTeam);

    /// <summary>Nobody ever had a point.</summary>
    public bool IsDraw => LeadingTeam == EPawBrawlTeam.None;

    /// <summary>Who stands on the stage: in a team match whoever did most, else the winner.</summary>
    public PlayerStatusData? GetStar() => GetWinner() ?? GetMVPPlayerData();

    /// <summary>Where each fights for himself: from 1, by what decides the match. Equals share a place, but nobody that of the winner.</summary>
    public int GetPlace(PlayerStatusData player) => 1 + m_playerStatusDatas.Count(other => GetTeamScore(other.Team) is var score && score > GetTeamScore(player.Team)
        || score == GetTeamScore(player.Team) && other.IsInLeadingTeam && !player.IsInLeadingTeam);

    public static int Score(PlayerStatusData player) => player.VoduzStats.PTrackerStats[EPTStat.TotalScore];

    public List<PlayerStatusData> GetPlayersDataFromTeam(EPawBrawlTeam team) => [.. m_playerStatusDatas.Where(player => player.Team == team)];

    /// <summary>One other team where teams fight; everybody else where each fights for himself. None without an opponent.</summary>
    public List<PlayerStatusData>? GetPlayersDataFromOponentTeam(EPawBrawlTeam team)
    {
        if (GameMode != EArenaGameMode.TeamVersus) return [.. m_playerStatusDatas.Where(player => player.Team != team)];
        return Array.Find(m_playerStatusDatas, player => player.Team != team) is { } opponent ? GetPlayersDataFromTeam(opponent.Team) : null;
    }

    public int GetTeamScore(EPawBrawlTeam team) => m_TeamsScores.GetValueOrDefault(team);

    /// <summary>When the last screen about the match is left.</summary>
    public new void Destroy() => Object.Destroy();
}
