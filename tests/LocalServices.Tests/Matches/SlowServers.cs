using PawBrawl.LocalServices.Matches;

namespace PawBrawl.LocalServices.Tests.Matches;

/// <summary>Match servers that run until they are told to end.</summary>
sealed class SlowServers : IServerLauncher
{
    int m_Count;
    TaskCompletionSource m_End = new();

    public int Count => m_Count;

    /// <summary>Whose servers open at once. None of any other ever does.</summary>
    public ServerPool? Opens { get; set; }

    public Task Run(ServerTerms terms, CancellationToken stop)
    {
        Interlocked.Increment(ref m_Count);
        var end = m_End.Task;
        Opens?.SetOpen(terms.Id);
        return end.WaitAsync(stop);
    }

    /// <summary>All that run.</summary>
    public void End()
    {
        m_End.SetResult();
        m_End = new();
    }
}
