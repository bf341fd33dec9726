using System.Collections;

namespace PawBrawl.Engine;

/// <summary>Resumes routines once a frame, in the order in which they were started.</summary>
public sealed class Routines
{
    readonly List<Routine> m_Running = [];

    /// <summary>The first step runs inside this call. With an owner it ends when that is deactivated or destroyed.</summary>
    public Routine Start(IEnumerator steps, Component? owner = null)
    {
        var routine = new Routine(steps, owner);
        bool wasActive = owner is { Object.ActiveInHierarchy: true };
        Step(routine);
        if (wasActive && (owner!.IsDestroyed || !owner.Object.ActiveInHierarchy)) routine.Stop();
        if (routine.IsRunning) m_Running.Add(routine);
        return routine;
    }

    /// <summary>Calls back after seconds of game time; at once for 0 or less.</summary>
    public Routine? After(double seconds, Action call, Component? owner = null)
    {
        if (seconds > 0) return Start(Delayed(seconds, call), owner);
        call();
        return null;
    }

    public void StopAll(Component owner)
    {
        for (int i = 0; i < m_Running.Count; i++)
            if (ReferenceEquals(m_Running[i].Owner, owner)) m_Running[i].Stop();
    }

    internal void Run() => Run(endOfFrame: false);

    internal void RunEndOfFrame() => Run(endOfFrame: true);

    void Run(bool endOfFrame)
    {
        for (int i = 0, end = m_Running.Count; i < end; i++)
        {
            var routine = m_Running[i];
            if (routine.IsRunning && routine.WaitsForEndOfFrame == endOfFrame && routine.IsDue(World.Clock)) Step(routine);
        }
        if (endOfFrame) m_Running.RemoveAll(static r => !r.IsRunning);
    }

    void Step(Routine routine)
    {
        try { routine.Step(World.Clock); }
        catch (Exception e)
        {
            Log.Error(e, routine.Owner);
            routine.Stop();
        }
        if (routine.IsRunning) return;
        // Whoever waits for it goes on in the same frame.
        for (int i = 0; i < m_Running.Count; i++)
            if (m_Running[i].IsRunning && m_Running[i].WaitsFor(routine)) Step(m_Running[i]);
    }

    static IEnumerator Delayed(double seconds, Action call)
    {
        yield return Wait.Seconds(seconds);
        call();
    }
}
