namespace PawBrawl.Engine;

/// <summary>All times are seconds. "Scaled" times follow <see cref="TimeScale"/>; menus, fades and connections use real ones.</summary>
public sealed class Clock
{
    const double c_ShortestStep = 0.0001;

    double m_FixedStep = 1.0 / 60;
    double m_TimeScale = 1;

    /// <summary>Counts frames from 1.</summary>
    public int Frame { get; private set; }

    /// <summary>Counts fixed steps from 1.</summary>
    public int Tick { get; private set; }

    /// <summary>Scaled time of this frame; inside a fixed step, the step.</summary>
    public float Delta { get; private set; }

    public float RealDelta { get; private set; }

    /// <summary>Scaled time since the start.</summary>
    public double Time { get; private set; }

    /// <summary>Scaled time since the last scene that replaced all others.</summary>
    public double SinceSceneLoad => Time - m_SceneLoad;

    /// <summary>Unscaled time since the start.</summary>
    public double RealTime { get; private set; }

    /// <summary>Simulated time: fixed steps done so far.</summary>
    public double FixedTime { get; private set; }

    /// <summary>Never 0, whatever is written.</summary>
    public double FixedStep { get => m_FixedStep; set => m_FixedStep = Math.Max(c_ShortestStep, value); }

    /// <summary>0 pauses: no fixed step runs, scaled waits stand still.</summary>
    public double TimeScale { get => m_TimeScale; set => m_TimeScale = Math.Max(0, value); }

    /// <summary>How fast fixed steps follow each other, 1 being as time passes. A network client trims it to stay in step with its server.</summary>
    public double Pace { get; set; } = 1;

    /// <summary>How far this frame lies between the last fixed step and the next, 0 to 1, for drawing in between.</summary>
    public float StepFraction { get; private set; }

    /// <summary>Longer frames count as this long, so that a dragged window does not throw the game ahead.</summary>
    public double LongestFrame { get; set; } = 0.25;

    double m_SceneLoad, m_Due;
    float m_FrameDelta;

    internal void BeginFrame(double seconds, double longest)
    {
        Frame++;
        seconds = Math.Clamp(seconds, 0, longest);
        RealDelta = (float)seconds;
        RealTime += seconds;
        double scaled = seconds * TimeScale;
        Time += scaled;
        Delta = m_FrameDelta = (float)scaled;
        m_Due += scaled * Pace;
    }

    internal bool BeginTick()
    {
        // A hair's breadth keeps frames of exactly one step from sometimes running none and then two.
        if (m_Due < FixedStep - 1e-7 || TimeScale == 0) return false;
        m_Due -= FixedStep;
        Tick++;
        FixedTime += FixedStep;
        Delta = (float)FixedStep;
        return true;
    }

    internal void EndTicks()
    {
        Delta = m_FrameDelta;
        StepFraction = (float)Math.Clamp(m_Due / FixedStep, 0, 1);
    }

    internal void SceneLoaded() => m_SceneLoad = Time;
}
