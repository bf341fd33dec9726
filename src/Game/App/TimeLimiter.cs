namespace PawBrawl.App;

/// <summary>
/// Lets something happen so many times a second at most. The first call counts; the next one comes through in the first
/// frame after the time step. The static side does the same for one-line checks, by any key and on real time.
/// </summary>
public sealed class TimeLimiter
{
    static readonly Dictionary<object, float> s_Limiters = [];

    readonly Action? m_Callback;
    Action? m_DelayedAction;
    Func<double>? m_GetTime;
    float m_Rate;
    double m_TimeStep, m_ActionCalledTime, m_AtStartAnimation, m_ActionDelay;
    bool m_ActionPlayed;

    public TimeLimiter(float rate) => SetRate(rate);
    public TimeLimiter(Action? callback, float rate) : this(rate) => m_Callback = callback;

    /// <summary>Calls a second. The running step does not begin anew when it changes.</summary>
    public float Rate { get => m_Rate; set => SetRate(value); }

    /// <summary>Seconds until the next call comes through.</summary>
    public float TimeLeft => GetTimeLeft();
    public float TimeLeftFactor => (float)(TimeLeft / m_TimeStep);

    bool HasBegun => m_ActionCalledTime >= float.Epsilon;

    /// <summary>True when less than that many seconds have passed since the last call that came through for the key.</summary>
    public static bool IsLimited(float time, object key)
    {
        float now = (float)World.Clock.RealTime;
        if (s_Limiters.TryGetValue(key, out float stamp) && time > now - stamp) return true;
        s_Limiters[key] = now;
        return false;
    }

    public static bool IsNotLimited(float time, object key) => !IsLimited(time, key);

    /// <summary>Seconds since the last call with this key; -1 for the first.</summary>
    public static float GetDeltaTime(object key)
    {
        float now = (float)World.Clock.RealTime, delta = s_Limiters.TryGetValue(key, out float stamp) ? now - stamp : -1;
        s_Limiters[key] = now;
        return delta;
    }

    public static void Clear(object key) => s_Limiters.Remove(key);
    public static void ClearAll() => s_Limiters.Clear();

    public void SetRate(float rate) => (m_Rate, m_TimeStep) = (rate, 1.0 / rate);

    /// <summary>The clock; by default game time since the scene was loaded.</summary>
    public void SetGetTimeFunction(Func<double> getTime) => m_GetTime = getTime;
    public double GetTime() => m_GetTime?.Invoke() ?? World.Clock.SinceSceneLoad;

    public float GetTimeLeft() => HasBegun ? Math.Max(0, (float)m_TimeStep - (float)(GetTime() - m_ActionCalledTime)) : 0;

    public bool TryAction()
    {
        if (!CanProcess()) return false;
        FireAction(GetTime());
        return true;
    }

    public bool TryAction(Action? action)
    {
        if (!CanProcess()) return false;
        action?.Invoke();
        return true;
    }

    /// <summary>Runs the action without asking.</summary>
    public void FireAction(double currentTime)
    {
        m_AtStartAnimation = currentTime;
        m_Callback?.Invoke();
    }

    /// <summary>Whether this call comes through; if so, the next step begins.</summary>
    public bool CanProcess()
    {
        bool accepted = CanDoAction();
        CheckAndResetTimeForNextCall();
        return accepted;
    }

    /// <summary>The same without beginning the next step.</summary>
    public bool CanDoAction()
    {
        if (m_ActionPlayed || !IsReady()) return false;
        m_ActionPlayed = true;
        return true;
    }

    public bool IsReady() => !HasBegun || GetTime() - m_ActionCalledTime >= m_TimeStep - m_ActionDelay;

    public void CheckAndResetTimeForNextCall()
    {
        double now = GetTime();
        if (HasBegun && now - m_ActionCalledTime < m_TimeStep) return;
        m_ActionCalledTime = now;
        m_ActionPlayed = false;
    }

    /// <summary>The next call comes through at once.</summary>
    public void Reset() => m_ActionCalledTime = 0;

    /// <summary>For actions that take effect later than they begin: the next one may begin that much earlier.</summary>
    public Action AdjustTimingOnDelayedAction(Action? delayedAction) => m_DelayedAction = delayedAction + AdjustForDelayedAction;

    void AdjustForDelayedAction()
    {
        m_DelayedAction -= AdjustForDelayedAction;
        m_ActionDelay = GetTime() - m_AtStartAnimation;
    }
}
