using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Scoring;

/// <summary>Who has how many points. Every peer reckons it from the avatars themselves.</summary>
public sealed class GlobalScoreManager : TQBehaviour
{
    readonly List<(int Score, Action Action)> m_OnAnyTeamReachEvents = [];
    readonly Dictionary<VoduzNetworker, int> m_FinalScore = [];
    EGameRuleGoal m_GoalType = EGameRuleGoal.CrystalCollect;
    bool m_ScoringFinished;

    public event Action? OnScoreUpdate;

    public static GlobalScoreManager? Instance { get; private set; }

    public EPawBrawlTeam CurrentLeadingTeam { get; private set; } = EPawBrawlTeam.None;

    public void SetGoalType(EGameRuleGoal type) => m_GoalType = type;

    /// <summary>Once, when any team has so many points.</summary>
    public void AddFirstTeamReachEvent(int score, Action action) => m_OnAnyTeamReachEvents.Add((score, action));

    public int GetScore(VoduzNetworker avatar) =>
        m_ScoringFinished ? m_FinalScore.GetValueOrDefault(avatar) : m_GoalType == EGameRuleGoal.Kill ? avatar.Kill : avatar.CrystalCount;

    public int GetTeamScore(EPawBrawlTeam team) => VoduzNetworker.Players.Where(p => p.Team == team).Sum(GetScore);
    public int GetTeamOpponentScore(EPawBrawlTeam team) => VoduzNetworker.Players.Where(p => p.Team != team).Sum(GetScore);

    /// <summary>The best first.</summary>
    public IReadOnlyList<VoduzNetworker> GetLeaderboard() => [.. VoduzNetworker.Players.OrderByDescending(GetScore)];

    /// <summary>From now on the scores stay as they are.</summary>
    public void FinishScoring()
    {
        foreach (var avatar in VoduzNetworker.Players) m_FinalScore[avatar] = GetScore(avatar);
        m_ScoringFinished = true;
        TQLog.Info("LEADERBOARD\n" + string.Join('\n', GetLeaderboard().Select(p => $"{p.UnitName}[{p.Team}]: {GetScore(p)}")));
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

    void Count(VoduzNetworker avatar)
    {
        avatar.OnCrystalChanged += (_, _) => ChangeScore();
        avatar.OnKillCountChange += ChangeScore;
    }

    void ChangeScore()
    {
        if (m_ScoringFinished) return;
        var best = VoduzNetworker.Players.Select(p => p.Team).Distinct().MaxBy(GetTeamScore);
        int score = GetTeamScore(best);
        if (score > GetTeamScore(CurrentLeadingTeam)) CurrentLeadingTeam = best;
        var reached = m_OnAnyTeamReachEvents.FindAll(e => e.Score <= score);
        m_OnAnyTeamReachEvents.RemoveAll(reached.Contains);
        foreach (var (_, action) in reached) action();
        OnScoreUpdate?.Invoke();
    }
}
