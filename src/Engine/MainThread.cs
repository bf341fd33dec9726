namespace PawBrawl.Engine;

/// <summary>Brings finished awaits back to the main thread, at the start of the next frame.</summary>
public sealed class MainThread : SynchronizationContext
{
    readonly Lock m_Gate = new();
    readonly int m_Thread = Environment.CurrentManagedThreadId;
    readonly ManualResetEventSlim m_Called = new();
    List<(SendOrPostCallback Call, object? State)> m_Waiting = [], m_Running = [];

    public override void Post(SendOrPostCallback call, object? state)
    {
        lock (m_Gate) m_Waiting.Add((call, state));
        m_Called.Set();
    }

    public override void Send(SendOrPostCallback call, object? state)
    {
        if (Environment.CurrentManagedThreadId == m_Thread) { call(state); return; }
        using var done = new ManualResetEventSlim();
        Post(_ => { try { call(state); } finally { done.Set(); } }, null);
        done.Wait();
    }

    public override SynchronizationContext CreateCopy() => this;

    /// <summary>Until an await is finished, but not longer than this.</summary>
    /// <returns>False when none was.</returns>
    internal bool Wait(TimeSpan longest) => m_Called.Wait(longest);

    internal void Run()
    {
        m_Called.Reset();
        lock (m_Gate) (m_Waiting, m_Running) = (m_Running, m_Waiting);
        foreach (var (call, state) in m_Running)
        {
            try { call(state); }
            catch (Exception e) { Log.Error(e); }
        }
        m_Running.Clear();
    }
}
