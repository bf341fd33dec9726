using PawBrawl.Match.Rules;
using PawBrawl.Netplay;
using PawBrawl.Online.Matchmaking;

namespace PawBrawl.Match.Stage;

/// <summary>The match's clock. The host counts; on every peer it calls whoever waits for a moment.</summary>
public sealed partial class NetworkTimer : TQNetworker
{
    readonly List<(int At, List<Action> Actions)> m_EventsAt = [], m_EventsAtTimeLeft = [];
    readonly Dictionary<int, EventAtTimeInterval> m_EventsAtInterval = [];
    float m_SessionTime = 120, m_ProgressTime;
    bool m_TimeOut, m_IsTimerPaused;
    ITimeDisplay? m_Display;

    public event Action? OnTimeOut;

    /// <summary>With the seconds left.</summary>
    public event Action<int>? OnEachSecond;

    public static NetworkTimer? Instance { get; private set; }

    /// <summary>Whole seconds left.</summary>
    [Networked(Changed = nameof(OnChangedTime))] public partial int Time { get; private set; }
    [Networked] public partial bool Started { get; private set; }

    /// <summary>Seconds of the whole match.</summary>
    public int Length => (int)m_SessionTime;

    /// <summary>The time left stays the whole length, and no clock is shown.</summary>
    [NotSetting] public bool TimerDisable { get; set; }

    ITimeDisplay? Display => m_Display is Component component && component != null ? m_Display : null;

    public static void SetGameSessionTimeMax(int seconds)
    {
        if (Instance.Live() is { } timer) timer.m_SessionTime = seconds;
        else TQLog.Warning("Trying to set timeMax but NetworkTimer is not initialized");
    }

    /// <summary>For the host.</summary>
    public static void JumpTimeForward(int seconds)
    {
        if (Instance.Live() is { } timer)
        {
            timer.m_ProgressTime += seconds;
            TQLog.Info($"Time Jumped {seconds}s!");
        }
        else TQLog.Warning("Trying to time jump, but NetworkTimer is not initialized");
    }

    public void StartTimer() => Started = true;
    public void StopTimer() => Started = false;
    public void PauseTimer(bool pause) => m_IsTimerPaused = pause;

    /// <summary>From now on that display shows the time.</summary>
    public void SetArenaTimerUI(ITimeDisplay display)
    {
        m_Display = display;
        display.SetTimer(Math.Max(Time, 0), bump: false);
        if (TimerDisable) Hide();
    }

    public void Hide() => Display?.Object.SetActive(false);
    public void Show() => Display?.Object.SetActive(!TimerDisable);

    /// <summary>On the host.</summary>
    public int GetTimeLeft() => TimerDisable ? (int)m_SessionTime : (int)MathF.Ceiling(m_SessionTime - m_ProgressTime);

    /// <summary>Once, so many seconds after the start. Waits for its first user; matches count from their end.</summary>
    public void AddEventAt(int elapsed, Action action) => Add(m_EventsAt, elapsed, action, e => e > elapsed);

    /// <summary>Once, so many seconds before the end.</summary>
    public void AddEventAtTimeLeft(int timeLeft, Action action) => Add(m_EventsAtTimeLeft, timeLeft, action, e => e < timeLeft);

    /// <summary>Each interval has one action; a second one takes its place.</summary>
    public void AddEventAtInterval(int interval, Action action, int startAt, int endAt)
    {
        if (m_EventsAtInterval.TryGetValue(interval, out var known)) known.AddAction(action);
        else m_EventsAtInterval.Add(interval, new EventAtTimeInterval(interval, action, startAt, endAt));
    }

    protected override void SpawnedCommon()
    {
        base.SpawnedCommon();
        Instance = this;
        if (MatchmakingData.Enabled) m_SessionTime = MatchmakingData.GameTime;
    }

    protected override void DespawnedCommon()
    {
        base.DespawnedCommon();
        if (ReferenceEquals(Instance, this)) Instance = null;
    }

    protected override void UpdateNetworkRemote()
    {
        base.UpdateNetworkRemote();
        if (Started && !m_IsTimerPaused) m_ProgressTime += Runner!.DeltaTime;
        Time = GetTimeLeft();
    }

    void OnChangedTime()
    {
        int shown = Math.Max(Time, 0);
        Display?.SetTimer(shown, bump: false);
        CheckEvents(shown);
        OnEachSecond?.Invoke(Time);
    }

    void CheckEvents(int timeLeft)
    {
        if (!MatchCourse.IsGameStarted) return;
        int elapsed = (int)m_SessionTime - timeLeft;
        if (m_EventsAt is [var next, ..] && next.At <= elapsed) RunFirst(m_EventsAt);
        if (m_EventsAtTimeLeft is [var last, ..] && last.At >= timeLeft) RunFirst(m_EventsAtTimeLeft);
        foreach (var repeating in m_EventsAtInterval.Values) repeating.CheckAndExecute(elapsed);
        bool wasOut = m_TimeOut;
        m_TimeOut = Time < 1;
        if (m_TimeOut && !wasOut) OnTimeOut?.Invoke();
    }

    /// <summary>One that fails stays, and is tried again a second later.</summary>
    static void RunFirst(List<(int At, List<Action> Actions)> events)
    {
        var due = events[0];
        foreach (var action in due.Actions) action();
        events.Remove(due);
    }

    static void Add(List<(int At, List<Action> Actions)> events, int at, Action action, Predicate<int> comesLater)
    {
        if (events.Find(e => e.At == at).Actions is { } known)
        {
            known.Add(action);
            return;
        }
        int place = events.FindIndex(e => comesLater(e.At));
        events.Insert(place < 0 ? events.Count : place, (at, [action]));
    }
}
