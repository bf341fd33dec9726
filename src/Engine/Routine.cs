using System.Collections;

namespace PawBrawl.Engine;

/// <summary>A running sequence of steps spread over frames; keep it to stop or await it.</summary>
public sealed class Routine
{
    readonly Stack<(IEnumerator Steps, int Begun)> m_Calls = new();
    object? m_Wait;
    int m_Frame;
    bool m_IsStepping;

    internal Routine(IEnumerator steps, Component? owner)
    {
        Owner = owner;
        m_Calls.Push((steps, 0));
    }

    public bool IsRunning { get; private set; } = true;

    internal Component? Owner { get; }

    internal bool WaitsForEndOfFrame => ReferenceEquals(m_Wait, Wait.EndOfFrame);

    internal bool WaitsFor(Routine other) => ReferenceEquals(m_Wait, other);

    /// <summary>Nothing more of it runs. Called from its own steps, it still goes on to the next wait.</summary>
    public void Stop()
    {
        IsRunning = false;
        if (m_IsStepping) return;
        while (m_Calls.Count > 0) (m_Calls.Pop().Steps as IDisposable)?.Dispose();
    }

    internal bool IsDue(Clock clock) => WaitsForEndOfFrame || clock.Frame > m_Frame && m_Wait switch
    {
        Wait wait => wait.IsOver(clock),
        Routine other => !other.IsRunning,
        Task task => task.IsCompleted,
        SceneLoad load => load.IsDone,
        _ => true,
    };

    /// <summary>Goes on to the next wait. A nested sequence that ends after a wait lets its caller go on in the same frame.</summary>
    internal void Step(Clock clock)
    {
        m_IsStepping = true;
        try { GoOn(clock); }
        finally { m_IsStepping = false; }
        if (!IsRunning) Stop();
    }

    void GoOn(Clock clock)
    {
        m_Wait = null;
        while (IsRunning)
        {
            var (steps, begun) = m_Calls.Peek();
            if (!steps.MoveNext())
            {
                if (!IsRunning) return;
                m_Calls.Pop();
                if (m_Calls.Count == 0) { IsRunning = false; return; }
                if (begun == clock.Frame) { m_Frame = clock.Frame; return; }
                continue;
            }
            if (!IsRunning) return;
            if (steps.Current is IEnumerator nested)
            {
                m_Calls.Push((nested, clock.Frame));
                continue;
            }
            m_Wait = steps.Current;
            m_Frame = clock.Frame;
            (m_Wait as Wait)?.Begin(clock);
            return;
        }
    }
}
