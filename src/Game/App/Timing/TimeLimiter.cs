namespace PawBrawl.App.Timing;

/// <summary>Lets something happen so many times a second at most, by a clock of the game.</summary>
public sealed class TimeLimiter
{
    static readonly Dictionary<object, double> s_Limiters = new(20);

    readonly Action? m_Callback;
    Func<double>? m_GetTime;
    Action? m_DelayedAction;
    double m_TimeStep, m_ActionCalledTime, m_AtStartAnimation, m_ActionDelay;
    float m_Rate;
    bool m_ActionPlayed;

    public TimeLimiter(float rate) => SetRate(rate);
    public TimeLimiter(Action callback, float rate) : this(rate) => m_Callback = callback;

    /// <summary>Times a second. At 0 it happens once.</summary>
    public float Rate { get => m_Rate; set => SetRate(value); }

    /// <summary>Seconds to the next time, and the same as a part of the whole wait.</summary>
    public float TimeLeft => IsFirst ? 0 : Math.Max(0, (float)m_TimeStep - (float)(GetTime() - m_ActionCalledTime));
    public float TimeLeftFactor => TimeLeft / (float)m_TimeStep;

    bool IsFirst => m_ActionCalledTime < float.Epsilon;

    /// <summary>Whether something may be done again; if so its clock begins anew. Seconds are real ones. The key is held until <see cref="Clear"/>.</summary>
    public static bool IsNotLimited(double time, object key) => !IsLimited(time, key);

    public static bool IsLimited(double time, object key)
    {
        double now = World.Clock.RealTime;
        if (s_Limiters.TryGetValue(key, out double stamp) && time > now - stamp) return true;
        s_Limiters[key] = now;
        return false;
    }

    /// <summary>Real seconds since the last call with this key; -1 at the first.</summary>
    public static float GetDeltaTime(object key)
    {
        double now = World.Clock.RealTime;
        float delta = s_Limiters.TryGetValue(key, out double stamp) ? (float)(now - stamp) : -1;
        s_Limiters[key] = now;
        return delta;
    }

    public static void Clear(object key) => s_Limiters.Remove(key);
    public static void ClearAll() => s_Limiters.Clear();

    public void SetRate(float rate) => (m_Rate, m_TimeStep) = (rate, 1.0 / rate);

    /// <summary>Without one, game time since the scene was loaded counts, which begins anew with each scene.</summary>
    public void SetGetTimeFunction(Func<double> getTime) => m_GetTime = getTime;
    public double GetTime() => m_GetTime?.Invoke() ?? World.Clock.SinceSceneLoad;

    /// <summary>Does it if it may happen now.</summary>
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

    /// <summary>Whether it may happen now. A yes counts as done.</summary>
    public bool CanProcess()
    {
        bool can = CanDoAction();
        CheckAndResetTimeForNextCall();
        return can;
    }

    public bool IsReady() => IsFirst || GetTime() - m_ActionCalledTime >= m_TimeStep - m_ActionDelay;

    public void CheckAndResetTimeForNextCall()
    {
        double now = GetTime();
        if (IsFirst || now - m_ActionCalledTime >= m_TimeStep) (m_ActionCalledTime, m_ActionPlayed) = (now, false);
    }

    public bool CanDoAction()
    {
        if (m_ActionPlayed || !IsReady()) return false;
        return m_ActionPlayed = true;
    }

    public void FireAction(double currentTime)
    {
        m_AtStartAnimation = currentTime;
        m_Callback?.Invoke();
    }

    /// <summary>It may happen at once.</summary>
    public void Reset() => m_ActionCalledTime = 0;

    /// <summary>For something whose effect comes later than its start: once the returned action has run, the next start may come earlier by that time.</summary>
    public Action AdjustTimingOnDelayedAction(Action delayedAction) => m_DelayedAction = delayedAction + AdjustForDelayedAction;

    public void AdjustForDelayedAction()
    {
        m_DelayedAction -= AdjustForDelayedAction;
        AdjustDelay();
    }

    public void AdjustDelay() => m_ActionDelay = GetTime() - m_AtStartAnimation;
}
