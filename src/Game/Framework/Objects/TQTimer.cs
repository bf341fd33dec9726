namespace PawBrawl.Framework.Objects;

/// <summary>The curve of a timer's value. With growth it applies to what remains: Square starts fast, SquareRoot slowly.</summary>
public enum ETimerStyle { Linear = 0, Square = 1, SquareRoot = 2, SmoothStep = 3 }

/// <summary>Game time, or real time for what runs on in a paused game.</summary>
public enum EDeltaTime { Scaled = 0, Unscaled = 1 }

/// <summary>
/// Runs once over a time and reports a value from 0 to 1 and the end. Lives in an owner's updates: attach it with
/// <see cref="TQObject.AddTQComponent"/>. Running means active; switching it off by hand freezes it.
/// </summary>
public class TQTimer : TQObject
{
    const float c_ShortestTime = 0.016f;

    /// <summary>What remains, from 1 down to 0; negative when idle.</summary>
    float m_T = -1;
    ETimerStyle m_Style;
    bool m_GrowValue = true;
    EDeltaTime m_DeltaTime;

    public Action<float>? SetValue { get; set; }

    /// <summary>Called when the timer is idle again, so it may start it anew.</summary>
    public Action? OnEnd { get; set; }

    public bool CallOnEndAtReset { get; set; } = true;
    public bool CallOnEndAtShutdown { get; set; } = true;

    /// <summary>Longer frames count as this long; 0 or less sets no limit.</summary>
    public float MaxDeltaTime { get; set; } = -1;

    /// <summary>Seconds of the current run.</summary>
    public float Time { get; private set; }

    public override void Initialize()
    {
        base.Initialize();
        TQActive = false;
    }

    /// <param name="growValue">From 0 to 1 instead of from 1 to 0.</param>
    public void StartTimer(float time = 1, ETimerStyle style = ETimerStyle.Linear, bool growValue = true, EDeltaTime deltaTime = EDeltaTime.Scaled)
    {
        if (TQActive)
        {
            TQLog.Error("TQTimer.StartTimer() failed - Timer is already running");
            return;
        }
        TQActive = true;
        (m_Style, m_GrowValue, m_DeltaTime) = (style, growValue, deltaTime);
        if (time <= 0)
        {
            m_T = 0;
            Report();
            StopTimer();
            return;
        }
        m_T = 1;
        Time = Math.Max(time, c_ShortestTime);
        Report();
    }

    public void StopTimer(bool callOnEnd = true)
    {
        if (!TQActive)
        {
            TQLog.Error("TQTimer.StopTimer() failed - Timer is not running");
            return;
        }
        m_T = -1;
        TQActive = false;
        if (callOnEnd) OnEnd?.Invoke();
    }

    public override void Update()
    {
        base.Update();
        if (m_T < 0) return;
        float delta = m_DeltaTime == EDeltaTime.Scaled ? World.Clock.Delta : World.Clock.RealDelta;
        if (MaxDeltaTime > 0) delta = Math.Min(delta, MaxDeltaTime);
        m_T -= delta / Time;
        Report();
        if (m_T < 0 && TQActive) StopTimer();
    }

    public override void Reset()
    {
        base.Reset();
        if (TQActive) StopTimer(CallOnEndAtReset);
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (TQActive) StopTimer(CallOnEndAtShutdown);
        SetValue = null;
        OnEnd = null;
    }

    void Report()
    {
        if (SetValue == null) return;
        float v = Math.Clamp(m_T, 0, 1);
        v = m_Style switch
        {
            ETimerStyle.Square => v * v,
            ETimerStyle.SquareRoot => MathF.Sqrt(v),
            ETimerStyle.SmoothStep => v * v * (3 - 2 * v),
            _ => v,
        };
        SetValue(m_GrowValue ? 1 - v : v);
    }
}
