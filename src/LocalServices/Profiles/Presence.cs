using System.Collections.Concurrent;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Profiles;

/// <summary>Who is online. Kept in memory, because every game tells it every few seconds; stored twice a minute for the next start.</summary>
sealed class Presence(Store store, TimeProvider clock) : IDisposable
{
    static readonly TimeSpan s_OnlineFor = TimeSpan.FromSeconds(15);
    static readonly TimeSpan s_StoreEvery = TimeSpan.FromSeconds(30);

    /// <summary>Then it is enough that it stands in the database.</summary>
    static readonly TimeSpan s_Memory = TimeSpan.FromHours(1);

    /// <summary>Others who write wait so long.</summary>
    const int c_AtOnce = 500;

    readonly ConcurrentDictionary<string, DateTimeOffset> m_Seen = [];
    long m_StoredTicks = clock.GetUtcNow().UtcTicks;
    Task m_Storing = Task.CompletedTask;

    public void Dispose()
    {
        m_Storing.Wait();
        StoreSeen(m_StoredTicks);
    }

    public void Saw(string player)
    {
        var now = clock.GetUtcNow();
        m_Seen[player] = now;
        var stored = Interlocked.Read(ref m_StoredTicks);
        // Also when the clock was put back: until it is as late again nothing would be stored.
        if (Math.Abs(now.UtcTicks - stored) > s_StoreEvery.Ticks && Interlocked.CompareExchange(ref m_StoredTicks, now.UtcTicks, stored) == stored)
            m_Storing = Task.Run(() => StoreSeen(stored)); // none of those who are seen waits for it
    }

    public void Left(string player) => m_Seen[player] = clock.GetUtcNow() - s_OnlineFor;

    public DateTimeOffset? LastSeen(string player) => m_Seen.TryGetValue(player, out var seen) ? seen : null;

    public bool IsOnline(string player) => LastSeen(player) is { } seen && IsWithin(s_OnlineFor, seen, clock.GetUtcNow());

    /// <summary>Players whose games were heard of so lately.</summary>
    public IEnumerable<string> SeenWithin(TimeSpan time)
    {
        var now = clock.GetUtcNow();
        return m_Seen.Where(entry => IsWithin(time, entry.Value, now)).Select(entry => entry.Key);
    }

    /// <summary>Whoever was seen in the future had left before the machine's clock was set back.</summary>
    static bool IsWithin(TimeSpan time, DateTimeOffset seen, DateTimeOffset now) => (now - seen).Duration() < time;

    void StoreSeen(long since)
    {
        foreach (var some in m_Seen.Where(entry => entry.Value.UtcTicks >= since).Chunk(c_AtOnce))
            store.Note(data =>
            {
                foreach (var (player, seen) in some) data.Run("UPDATE players SET last_seen = ?2, half_minutes = half_minutes + 1 WHERE id = ?1", player, seen);
            });
        var old = clock.GetUtcNow() - s_Memory;
        foreach (var entry in m_Seen.Where(entry => entry.Value < old)) m_Seen.TryRemove(entry);
    }
}
