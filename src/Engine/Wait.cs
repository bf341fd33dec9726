namespace PawBrawl.Engine;

/// <summary>
/// What a routine may yield: one of these, null for one frame, another routine's steps or handle, a task, or a scene on its way in.
/// </summary>
public abstract class Wait
{
    public static readonly Wait EndOfFrame = new EndOfFrameWait();

    /// <summary>Seconds of game time; 0 still waits a frame.</summary>
    public static Wait Seconds(double seconds) => new TimeWait(seconds, real: false);

    public static Wait RealSeconds(double seconds) => new TimeWait(seconds, real: true);

    public static Wait Until(Func<bool> holds) => new ConditionWait(holds);

    internal virtual void Begin(Clock clock) { }

    internal abstract bool IsOver(Clock clock);

    sealed class EndOfFrameWait : Wait
    {
        internal override bool IsOver(Clock clock) => true;
    }

    sealed class TimeWait(double seconds, bool real) : Wait
    {
        double m_Due;

        internal override void Begin(Clock clock) => m_Due = Now(clock) + seconds;

        // Sums of frame times miss round numbers by a hair; that must not cost a frame.
        internal override bool IsOver(Clock clock) => Now(clock) >= m_Due - 1e-6;

        double Now(Clock clock) => real ? clock.RealTime : clock.Time;
    }

    sealed class ConditionWait(Func<bool> holds) : Wait
    {
        internal override bool IsOver(Clock clock) => holds();
    }
}
