using PawBrawl.FX.Manager;
using PawBrawl.Match.Announcements;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Skills.Pickups;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;
using PawBrawl.UI.Looks;

namespace PawBrawl.Match.Flow;

/// <summary>Tells the great moments of a match, on every peer from the same clock and scores.</summary>
public sealed class GameplayEventsManager : TQBehaviour
{
    const float c_NearVictoryRatio = 0.8f;
    const int c_LastSeconds = 30;

    public event Action? OnStartGame, OnCrunchTime, OnNearGoal, OnPickupCycling;

    /// <summary>Time is up or the goal is reached.</summary>
    public event Action? OnEndGame;

    /// <summary>A deposit broke, or came back.</summary>
    public event Action<CrystalBaseNetworker>? OnCrystalDestroyed, OnCrystalRespawned;

    public static GameplayEventsManager? Instance { get; private set; }

    public KillAnnouncementManager KillAnnouncer { get; private set; } = null!;
    public bool IsGameStarted { get; private set; }
    public bool IsCrunchTimeEnabled { get; private set; }
    public bool IsGameOver { get; private set; }

    /// <summary>Asks clock and scores for the moments that the rules name.</summary>
    public void InitEvents()
    {
        if (GameRules.Current is not { } rules || NetworkTimer.Instance.Live() is not { } timer || GlobalScoreManager.Instance.Live() is not { } scores) return;
        if (rules.UISettings.ActiveKillIndicator) KillAnnouncer.OnKill += MatchAnnouncements.LetKillBeHeard;
        if (rules.UISettings.ActiveKillAnnouncement)
        {
            KillAnnouncer.OnKill += this.FireKillAnnouncement;
            KillAnnouncer.OnAce += this.FireAceAnnouncement;
        }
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
        timer.AddEventAtTimeLeft(c_LastSeconds, this.Launch30SecondLeft);
        PickupManager.InitPickupCycling();
        timer.AddEventAtInterval(rules.PickupCycling.Duration, LaunchPickupCycling, rules.PickupCycling.StartAt, 0);
    }

    public void LaunchCrunchTime()
    {
        if (IsCrunchTimeEnabled || IsGameOver) return;
        IsCrunchTimeEnabled = true;
        OnCrunchTime?.Invoke();
        foreach (var avatar in VoduzNetworker.Players) avatar.ReceiveCrunchTimeBonus();
        if (NetworkTimer.Instance.Live() is { } timer) timer.OnEachSecond += HelpWhoeverIsBehind;
        this.AnnounceCrunchTime();
    }

    public void LaunchEndGame()
    {
        if (IsGameOver) return;
        IsGameOver = true;
        GlobalScoreManager.Instance.Live()?.FinishScoring();
        ActionWorldGlobalVolume.InstanceSingleton.Live()?.SetColorFilterToMain();
        if (NetworkTimer.Instance.Live() is { } timer)
        {
            timer.OnEachSecond -= HelpWhoeverIsBehind;
            timer.StopTimer();
        }
        Announcer.End();
        if (RendererFeaturesManager.IsInstanciated) RendererFeaturesManager.Instance.DeactivateRendererFeatures();
        MatchVoice.Say(EFmodEvent.PawBrawl_Announcement_GamePhase_MatchSet, ECall.Phase);
        OnEndGame?.Invoke();
    }

    void FireCrystalDestroyed(CrystalBaseNetworker crystal) => OnCrystalDestroyed?.Invoke(crystal);
    void FireCrystalRespawned(CrystalBaseNetworker crystal) => OnCrystalRespawned?.Invoke(crystal);

    protected override void OnCreate()
    {
        base.OnCreate();
        Instance = this;
        KillAnnouncer = ComponentContainer.AddTQComponent<KillAnnouncementManager>();
        KillAnnouncer.OnPlayerDisconnected += MatchAnnouncements.LaunchPlayerDisconnectedAnnouncement;
        PBPlayAppState.OnGameStart += LanchStart;
        CrystalBaseNetworker.OnBroken += FireCrystalDestroyed;
        CrystalBaseNetworker.OnReturned += FireCrystalRespawned;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        PBPlayAppState.OnGameStart -= LanchStart;
        CrystalBaseNetworker.OnBroken -= FireCrystalDestroyed;
        CrystalBaseNetworker.OnReturned -= FireCrystalRespawned;
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    void LanchStart()
    {
        IsGameStarted = true;
        OnStartGame?.Invoke();
        MatchAnnouncements.AnnounceStart();
    }

    static void HelpWhoeverIsBehind(int secondsLeft)
    {
        var leading = GlobalScoreManager.Instance.Live()?.CurrentLeadingTeam;
        foreach (var avatar in VoduzNetworker.Players)
            if (avatar.Team != leading) avatar.ReceiveHelpWhenBehind();
    }

    void LaunchPickupCycling()
    {
        PickupManager.NewPickupCycle();
        OnPickupCycling?.Invoke();
    }
}
