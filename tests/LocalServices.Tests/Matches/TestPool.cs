using PawBrawl.LocalServices.Matches;

namespace PawBrawl.LocalServices.Tests.Matches;

/// <summary>Match servers as many as a machine has, in which nobody plays unless the test says so, over services of their own.</summary>
sealed class TestPool : IDisposable
{
    readonly TestServer m_Server = new();
    readonly CancellationTokenSource m_Stop = new();

    /// <param name="clock">None is the test's own.</param>
    /// <param name="opens">Otherwise each server that is started never is ready.</param>
    public TestPool(TimeProvider? clock = null, bool opens = true)
    {
        Pool = new(Launcher, m_Server.Server.Backend.Store, clock ?? Clock, [], m_Server.Server, static _ => { }, m_Stop.Token);
        if (opens) Launcher.Opens = Pool;
    }

    public SlowServers Launcher { get; } = new();
    public ServerPool Pool { get; }
    public ManualClock Clock => m_Server.Clock;
    public CancellationToken Stop => m_Stop.Token;

    public void Dispose()
    {
        m_Stop.Cancel();
        Pool.Dispose();
        m_Stop.Dispose();
        m_Server.Dispose();
    }
}
