using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Scoring;

/// <summary>Who has how many points. Every peer reckons it from the avatars themselves.</summary>
public sealed class GlobalScoreManager : TQBehaviour
{
    readonly Dictionary<EPawBrawlTeam, int> m_CachedTeamScore = [];
    readonly Dictionary<VoduzNetworker, int> m_FinalScore = [];
    readonly HashSet<EPawBrawlTeam> m_CloseFightTeams = [];
    readonly List<(int Score, Action Action)> m_OnAnyTeamReachEvents = [];
    VoduzNetworker[]? m_Leaderboard;
    EGameRuleGoal m_GoalType = EGameRuleGoal.CrystalCollect;
    bool m_ScoringFinished;

    public event Action? OnScoreUpdate;
    public event Action<VoduzNetworker>? OnCurrentLeaderChange;
    public event Action<EPawBrawlTeam>? OnLeaderTeamChange;

    /// <summary>Whether the team that leads from now on is that of the player at this program.</summary>
    public event Action<bool>? OnLeadingChange;

    public static GlobalScoreManager? Instance { get; private set; }

    /// <summary>Who has lost points leads until any score changes again. None before the first point.</summary>
    public EPawBrawlTeam CurrentLeadingTeam { get; private set; } = EPawBrawlTeam.None;
    public VoduzNetworker? CurrentLeader { get; private set; }
    public int LeaderScore => m_CachedTeamScore.GetValueOrDefault(CurrentLeadingTeam);
    public IReadOnlyDictionary<EPawBrawlTeam, int> TeamScores => GetTeamScores();

    public void SetGoalType(EGameRuleGoal type)
    {
        if (type == EGameRuleGoal.None) TQLog.Error("GoalType can't be None, GameRules probably incorrect");
        else m_GoalType = type;
    }

    /// <summary>Once, when the leading team has so many points.</summary>
    public void AddFirstTeamReachEvent(int score, Action action) => m_OnAnyTeamReachEvents.Add((score, action));

    public int GetScore(VoduzNetworker? avatar) =>
        avatar == null ? 0 : m_ScoringFinished ? m_FinalScore.GetValueOrDefault(avatar) : m_GoalType == EGameRuleGoal.Kill ? avatar.Kill : avatar.CrystalCount;

    public int GetTeamScore(EPawBrawlTeam team) => VoduzNetworker.Players.Where(p => p.Team == team).Sum(GetScore);
    public int GetTeamOpponentScore(EPawBrawlTeam team) => VoduzNetworker.Players.Where(p => p.Team != team).Sum(GetScore);

    /// <summary>Once somebody has scored, only the teams that have.</summary>
    public IReadOnlyDictionary<EPawBrawlTeam, int> GetTeamScores()
    {
        if (m_CachedTeamScore.Count == 0)
            foreach (var player in VoduzNetworker.Players) m_CachedTeamScore[player.Team] = GetTeamScore(player.Team);
        return m_CachedTeamScore;
    }

    /// <summary>The best first; who came first stands first among equals.</summary>
    public IReadOnlyList<VoduzNetworker> GetLeaderboard() => m_Leaderboard ?? VoduzNetworker.Players;

    /// <summary>By crystals, whatever the goal is.</summary>
    public int GetRank(VoduzNetworker avatar) => 1 + (m_Leaderboard?.Count(other => other.CrystalCount > avatar.CrystalCount) ?? 0);

    /// <summary>The team is not the first, but could soon be.</summary>
    public bool IsCloseFight(EPawBrawlTeam team) => m_CloseFightTeams.Contains(team);

    /// <summary>From now on the scores stay as they are. Who is ahead now has won, and not who was it before his last loss.</summary>
    public void FinishScoring()
    {
        Freeze();
        RefreshLeaders(LeaderScore);
        if (m_Leaderboard != null)
            TQLog.Info("LEADERBOARD\n" + string.Concat(m_CachedTeamScore.Select(static team => $"\n{team.Key}: {team.Value}")) + string.Concat(m_Leaderboard.Select(p => $"\n{p.ShownName}[{p.Team}]: {GetScore(p)}")));
    }

    /// <summary>What the host has counted stands on every peer, whatever was late or lost on the way there.</summary>
    public void Settle(EPawBrawlTeam leadingTeam)
    {
        Freeze();
        CurrentLeadingTeam = leadingTeam;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        VoduzNetworker.OnNewVoduzSpawn += Count;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        VoduzNetworker.OnNewVoduzSpawn -= Count;
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    /// <summary>Both, since an avatar may be here before the rules that say which of them is the goal.</summary>
    void Count(VoduzNetworker avatar)
    {
        avatar.OnCrystalChanged += (_, _) => ChangeScore(avatar);
        avatar.OnKillCountChange += () => ChangeScore(avatar);
    }

    void Freeze()
    {
        m_ScoringFinished = false;
        foreach (var avatar in VoduzNetworker.Players) m_FinalScore[avatar] = GetScore(avatar);
        foreach (var team in m_CachedTeamScore.Keys.ToArray()) m_CachedTeamScore[team] = GetTeamScore(team);
        m_ScoringFinished = true;
    }

    void ChangeScore(VoduzNetworker avatar)
    {
        if (m_ScoringFinished) return;
        int lastBest = LeaderScore;
        m_CachedTeamScore[avatar.Team] = GetTeamScore(avatar.Team);
        m_Leaderboard = [.. VoduzNetworker.Players.OrderByDescending(GetScore)];
        RefreshLeaders(lastBest);
        RefreshCloseFights();
        CheckReached();
        OnScoreUpdate?.Invoke();
    }

    void RefreshLeaders(int lastBest)
    {
        if (m_Leaderboard is not [var first, ..]) return;
        if (first != CurrentLeader)
        {
            CurrentLeader = first;
            OnCurrentLeaderChange?.Invoke(first);
        }
        var (team, score) = m_CachedTeamScore.MaxBy(static team => team.Value);
        if (score <= lastBest || team == CurrentLeadingTeam) return;
        CurrentLeadingTeam = team;
        OnLeaderTeamChange?.Invoke(team);
        if (VoduzNetworker.IsMainPlayerSet) OnLeadingChange?.Invoke(team == VoduzNetworker.MainPlayer.Team);
    }

    void RefreshCloseFights()
    {
        m_CloseFightTeams.Clear();
        int margin = GameRules.Current?.Goal.CloseFightValue ?? 0;
        foreach (var (team, score) in m_CachedTeamScore)
            if (team != CurrentLeadingTeam && Math.Abs(score - LeaderScore) <= margin) m_CloseFightTeams.Add(team);
    }

    void CheckReached()
    {
        var reached = m_OnAnyTeamReachEvents.FindAll(e => e.Score <= LeaderScore);
        m_OnAnyTeamReachEvents.RemoveAll(reached.Contains);
        foreach (var (_, action) in reached) action();
    }
}
