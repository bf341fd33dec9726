using PawBrawl.FX.Manager;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Scoring;

/// <summary>Tells the great moments of a match, on every peer from the same clock and scores.</summary>
public sealed class GameplayEventsManager : TQBehaviour
{
    const float c_NearVictoryRatio = 0.8f;

    public event Action? OnStartGame, OnCrunchTime, OnNearGoal, OnPickupCycling;

    /// <summary>Time is up or the goal is reached.</summary>
    public event Action? OnEndGame;

    /// <summary>A deposit broke, or came back.</summary>
    public event Action<CrystalBaseNetworker>? OnCrystalDestroyed, OnCrystalRespawned;

    public static GameplayEventsManager? Instance { get; private set; }

    public bool IsGameStarted { get; private set; }
    public bool IsCrunchTimeEnabled { get; private set; }
    public bool IsGameOver { get; private set; }

    /// <summary>Asks clock and scores for the moments that the rules name.</summary>
    public void InitEvents()
    {
        if (GameRules.Current is not { } rules || NetworkTimer.Instance.Live() is not { } timer || GlobalScoreManager.Instance.Live() is not { } scores) return;
        if (rules.Time.Activated) timer.OnTimeOut += LaunchEndGame;
        if (rules.Goal.Activated)
        {
            scores.AddFirstTeamReachEvent(rules.Goal.ValueToReached, LaunchEndGame);
            scores.AddFirstTeamReachEvent((int)(rules.Goal.ValueToReached * c_NearVictoryRatio), () => OnNearGoal?.Invoke());
        }
        if (rules.CrunchTime.Activated)
        {
            if (rules.CrunchTime.StartAtTimeLeft > 0) timer.AddEventAtTimeLeft(rules.CrunchTime.StartAtTimeLeft, LaunchCrunchTime);
            if (rules.CrunchTime.StartAtGoalReached > 0) scores.AddFirstTeamReachEvent(rules.CrunchTime.StartAtGoalReached, LaunchCrunchTime);
        }
        PickupManager.InitPickupCycling();
        timer.AddEventAtInterval(rules.PickupCycling.Duration, LaunchPickupCycling, rules.PickupCycling.StartAt, 0);
    }

    public void LaunchCrunchTime()
    {
        if (IsCrunchTimeEnabled || IsGameOver) return;
        IsCrunchTimeEnabled = true;
        SFXManager.SendMusicParameter("MatchState", "crunch");
        OnCrunchTime?.Invoke();
    }

    public void LaunchEndGame()
    {
        if (IsGameOver) return;
        IsGameOver = true;
        GlobalScoreManager.Instance.Live()?.FinishScoring();
        NetworkTimer.Instance.Live()?.StopTimer();
        OnEndGame?.Invoke();
    }

    internal void _FireCrystalDestroyed(CrystalBaseNetworker crystal) => OnCrystalDestroyed?.Invoke(crystal);
    internal void _FireCrystalRespawned(CrystalBaseNetworker crystal) => OnCrystalRespawned?.Invoke(crystal);

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        PBPlayAppState.OnGameStart += LanchStart;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        PBPlayAppState.OnGameStart -= LanchStart;
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    void LanchStart()
    {
        IsGameStarted = true;
        OnStartGame?.Invoke();
    }

    void LaunchPickupCycling()
    {
        PickupManager.NewPickupCycle();
        OnPickupCycling?.Invoke();
    }
}
