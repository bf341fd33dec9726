/*
 * Events are reset when taken, not when released, and come back once their last holder lets go.
 */
namespace PawBrawl.Netplay.Replication;

/// <summary>Used events, so that a running match makes no garbage.</summary>
sealed class EventPool
{
    readonly Stack<NetworkEvent> m_Free = [];

    public NetworkEvent Take(EEvent kind, int tick)
    {
        if (!m_Free.TryPop(out var e)) e = new NetworkEvent();
        e.Kind = kind;
        e.Tick = tick;
        // All 32 seats, until the caller narrows it.
        e.Audience = uint.MaxValue;
        e.Unfinished = null;
        e.Holders = 0;
        e.Body.Clear();
        return e;
    }

    public void Release(NetworkEvent e)
    {
        // An event with no holders drops to -1 and is still pooled.
        if (--e.Holders <= 0) m_Free.Push(e);
    }
}
