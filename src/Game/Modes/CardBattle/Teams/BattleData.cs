using PawBrawl.App.Scenes;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Cards;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Flow;

namespace PawBrawl.Modes.CardBattle.Teams;

/// <summary>One battle: who takes part, who is on the field, how long it still goes on and who has won. The first reason to end it decides.</summary>
public sealed class BattleData(EBattleMode mode)
{
    readonly List<TeamBattleData> m_Teams = [];
    TimeSpan? m_StartTime, m_EndTime;

    /// <summary>With the winner.</summary>
    public static event Action<BattleData, TeamBattleData>? OnBattleEnd;
    public static event Action<BattleData, BattleBossData>? OnBossSet;
    public static event Action<BattlePlayerData>? OnPlayerSet;

    public BattleAreaData BattleArea { get; } = new();

    /// <summary>The player's at this program first.</summary>
    public IReadOnlyList<TeamBattleData> Teams => m_Teams;

    /// <summary>Only in raids.</summary>
    public BattleBossData? RaidBoss { get; private set; }

    /// <summary>How long the battle may take.</summary>
    public TimeSpan BattleStartTimer { get; } = TimeSpan.FromSeconds(mode == EBattleMode.Raid ? BattleRSD.Instance.BattleRaidTimer : BattleRSD.Instance.BattlePVPTimer);

    /// <summary>Added to the time that has passed.</summary>
    public TimeSpan CheatTimerOffset { get; private set; }

    public bool Started => m_StartTime != null;
    public bool Ended => m_EndTime != null;

    /// <summary>Goes on after the end, and also while the game pauses.</summary>
    public TimeSpan ElapsedTime => m_StartTime is { } start ? Now - (start - CheatTimerOffset) : TimeSpan.Zero;
    public TimeSpan UnclampedTimer => BattleStartTimer - ElapsedTime;
    public TimeSpan Timer => UnclampedTimer > TimeSpan.Zero ? UnclampedTimer : TimeSpan.Zero;
    public bool TimerEnded => UnclampedTimer <= TimeSpan.Zero;

    /// <summary>Set once; that ends the battle.</summary>
    public TeamBattleData? Winner
    {
        get;
        private set
        {
            if (field != null || value == null) return;
            field = value;
            m_EndTime = Now;
            OnBattleEnd?.Invoke(this, value);
        }
    }

    static TimeSpan Now => TimeSpan.FromSeconds(World.Clock.RealTime);

    /// <summary>A side with one player, who brings the buddies of one of his teams.</summary>
    /// <param name="isLocalPlayer">Else the computer plays.</param>
    /// <param name="teamIDStr">His first one when empty.</param>
    /// <param name="debugBuddiesTeamName">Counts instead when a developer has started the scene by itself.</param>
    public BattlePlayerData SetPlayer(bool isLocalPlayer, string? teamIDStr, string debugBuddiesTeamName)
    {
        string playerID = isLocalPlayer ? DataManager.MyPlayerID : DataManager.AIPlayerID;
        var player = CreateTeamData().AddPlayer(playerID, new())!;
        var found = DataManager.GetPlayerTeams(playerID).Cast<TeamData?>().FirstOrDefault(team => BaseSceneManager.StandaloneScene
            ? debugBuddiesTeamName.Length == 0 || team!.Value.DisplayName == debugBuddiesTeamName
            : string.IsNullOrEmpty(teamIDStr) || team!.Value.ID == teamIDStr);
        // Whoever plays for the first time has a team named in his language.
        if (BaseSceneManager.StandaloneScene) found ??= DataManager.GetPlayerTeams(playerID).Cast<TeamData?>().FirstOrDefault();
        if (found is { } brought)
            foreach (var buddy in DataManager.GetTeamBuddies(brought.ID)) player.Deck.Add(buddy);
        OnPlayerSet?.Invoke(player);
        return player;
    }

    public void SetBoss(BossData bossData)
    {
        RaidBoss = new(CreateTeamData(), bossData);
        OnBossSet?.Invoke(this, RaidBoss);
        RaidBoss.OnDie += OnRaidBossDie;
    }

    public TeamBattleData CreateTeamData()
    {
        var team = new TeamBattleData(Guid.NewGuid().ToString());
        AddTeam(team);
        return team;
    }

    public bool AddTeam(TeamBattleData team)
    {
        if (ContainTeam(team)) TQLog.Error($"Buddy {team.TeamID} is already added to the battle");
        else if (m_Teams.Count >= (int)ETeamIndex.Count) TQLog.Error($"TeamIndex {m_Teams.Count} is superior to the ETeamIndex count {(int)ETeamIndex.Count}");
        else
        {
            team.TeamIndex = (ETeamIndex)m_Teams.Count;
            m_Teams.Add(team);
            return true;
        }
        return false;
    }

    public bool ContainTeam(TeamBattleData team) => m_Teams.Contains(team);
    public TeamBattleData? GetOpposingTeam(TeamBattleData team) => m_Teams.Find(other => other.TeamIndex != team.TeamIndex);

    public void StartGame()
    {
        m_StartTime = Now;
        TeamBattleData.OnDie += OnTeamDie;
    }

    /// <summary>With the scene: a battle that was fled from hears nothing of the next one.</summary>
    public void Forget() => TeamBattleData.OnDie -= OnTeamDie;

    /// <summary>When time is up, the boss has won, or whoever has more hearts; the first side when both have the same.</summary>
    public void CheckTimerEnd()
    {
        if (TimerEnded) Winner = mode == EBattleMode.Raid ? RaidBoss?.Team : m_Teams.MaxBy(static team => team.HP);
    }

    /// <summary>So much is left from now on.</summary>
    public void CheatTimer(TimeSpan timeLeft) => CheatTimerOffset += BattleStartTimer - timeLeft - ElapsedTime;

    void OnTeamDie(TeamBattleData dyingTeam) => Winner = m_Teams.Find(team => team != dyingTeam);
    void OnRaidBossDie() => Winner = m_Teams[0];
}
