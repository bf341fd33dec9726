namespace PawBrawl.Framework.Objects;

/// <summary>Repeats a pulse of two close bumps, each cycle followed by silence.</summary>
public class HeartBeat : TQObject
{
    const float c_Peak = 1.760171f;
    const float c_ShortestCycle = 0.001f;

    TQTimer? m_Timer;
    bool m_AskedForStop;
    bool m_CallOnEnd = true;
    float m_CycleTime = 1;
    float m_PauseBetweenCycles = 1;
    float m_PausePercent = 0.5f;
    EDeltaTime m_DeltaTime;

    /// <summary>Further cycles after the current one; negative runs until stopped. Counts down and is not set back.</summary>
    public int Loop { get; set; } = -1;

    /// <summary>Receives the pulse, 0 to 1.</summary>
    public Action<float>? SetValue { get; set; }
    public Action? OnEnd { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        TQActive = false;
        m_Timer = AddTQComponent<TQTimer>();
        m_Timer.SetValue += Beat;
        m_Timer.OnEnd += EndCycle;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        m_Timer = null;
    }

    /// <param name="cycleTime">Seconds of a beat.</param>
    /// <param name="pausePercent">How much of it, 0 to 1, is silence after the pulse.</param>
    /// <param name="pauseBetweenCycles">Seconds of silence after a beat.</param>
    /// <returns>False when it is beating already or not initialised.</returns>
    public bool StartHeartBeat(float cycleTime = 1, float pausePercent = 0.5f, float pauseBetweenCycles = 0, EDeltaTime deltaTime = EDeltaTime.Scaled)
    {
        if (m_Timer == null || TQActive) return false;
        TQActive = true;
        m_CallOnEnd = true;
        (m_CycleTime, m_PausePercent, m_PauseBetweenCycles, m_DeltaTime) = (Math.Max(cycleTime, c_ShortestCycle), pausePercent, pauseBetweenCycles, deltaTime);
        StartCycle();
        return true;
    }

    /// <summary>Ends after the current cycle, or at once.</summary>
    public void StopBeat(bool immediate = false, bool callOnEnd = true)
    {
        if (!TQActive) return;
        m_CallOnEnd = callOnEnd;
        if (!immediate)
        {
            m_AskedForStop = true;
            return;
        }
        if (m_Timer is { TQActive: true }) m_Timer.StopTimer(callOnEnd: false);
        End();
    }

    void StartCycle() => m_Timer!.StartTimer(m_CycleTime + m_PauseBetweenCycles, ETimerStyle.Linear, growValue: true, m_DeltaTime);

    void EndCycle()
    {
        if (Loop == 0 || m_AskedForStop)
        {
            End();
            return;
        }
        if (Loop > 0) Loop--;
        StartCycle();
    }

    void End()
    {
        TQActive = false;
        m_AskedForStop = false;
        if (m_CallOnEnd) OnEnd?.Invoke();
    }

    void Beat(float progress)
    {
        if (SetValue == null) return;
        float beat = Math.Clamp(progress * (m_CycleTime + m_PauseBetweenCycles) / m_CycleTime, 0, 1);
        float length = Math.Clamp(1 - m_PausePercent, 0, 1);
        float x = (length > 0 ? Math.Min(beat / length, 1) : 1) * 2 * MathF.PI;
        SetValue(Math.Clamp((MathF.Abs(MathF.Sin(x)) + MathF.Sin(x / 2)) / c_Peak, 0, 1));
    }
}
