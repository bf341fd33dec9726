namespace PawBrawl.Match.Stage;

/// <summary>Something that the match's clock does again and again. All times are whole seconds since the start.</summary>
public sealed class EventAtTimeInterval
{
    readonly int m_TimeInterval, m_StartAt, m_EndAt;
    Action m_Action;
    int m_ActionFiredCount;

    /// <param name="startAt">0 begins with the first interval's end.</param>
    /// <param name="endAt">0 for never.</param>
    public EventAtTimeInterval(int timeInterval, Action action, int startAt, int endAt)
    {
        if (timeInterval < 1) TQLog.Error("Interval must be greather than 0");
        (m_TimeInterval, m_Action, m_StartAt, m_EndAt) = (timeInterval, action, startAt, endAt);
    }

    /// <summary>In place of the old one.</summary>
    public void AddAction(Action action) => m_Action = action;

    /// <summary>Also makes up for a clock that jumped.</summary>
    public void CheckAndExecute(int elapsed)
    {
        if (m_TimeInterval < 1 || m_EndAt >= 1 && m_EndAt < elapsed) return;
        int due = Math.Max(0, (elapsed - m_StartAt) / m_TimeInterval) + (m_StartAt > 0 && elapsed >= m_StartAt ? 1 : 0);
        for (; m_ActionFiredCount < due; m_ActionFiredCount++) m_Action();
    }
}
