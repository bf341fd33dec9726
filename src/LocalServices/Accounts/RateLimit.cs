using PawBrawl.LocalServices.Api;

namespace PawBrawl.LocalServices.Accounts;

/// <summary>So many of something in a while, counted apart for each key. Kept in memory only.</summary>
sealed class RateLimit(TimeProvider clock, Limit limit)
{
    const int c_MostKeys = 10_000;

    readonly Dictionary<string, (DateTimeOffset Ends, int Count)> m_Counts = new(StringComparer.OrdinalIgnoreCase);

    /// <exception cref="ApiError">There were too many.</exception>
    public void Check(string key)
    {
        if (IsSpent(key)) throw new ApiError("TOO_MANY_ATTEMPTS", limit.Within < TimeSpan.FromDays(1) ? "@Refused.TooOften" : "@Refused.TooOftenToday");
    }

    public bool IsSpent(string key)
    {
        lock (m_Counts) return m_Counts.TryGetValue(key, out var entry) && entry.Count >= limit && StillCounts(entry.Ends, clock.GetUtcNow());
    }

    /// <summary>There was one of late.</summary>
    public bool HasAny(string key)
    {
        lock (m_Counts) return m_Counts.TryGetValue(key, out var entry) && entry.Count > 0 && StillCounts(entry.Ends, clock.GetUtcNow());
    }

    public void Add(string key)
    {
        lock (m_Counts)
        {
            var now = clock.GetUtcNow();
            if (m_Counts.Count >= c_MostKeys) Tidy(now);
            m_Counts[key] = m_Counts.TryGetValue(key, out var entry) && StillCounts(entry.Ends, now) ? (entry.Ends, entry.Count + 1) : (now + limit.Within, 1);
        }
    }

    /// <summary>It was none of those that count. What has not happened yet cannot be taken back.</summary>
    public void TakeBack(string key)
    {
        lock (m_Counts)
            if (m_Counts.TryGetValue(key, out var entry)) m_Counts[key] = (entry.Ends, Math.Max(0, entry.Count - 1));
    }

    public void Forget(string key)
    {
        lock (m_Counts) m_Counts.Remove(key);
    }

    /// <summary>Not beyond its time, nor when the clock was put back: otherwise somebody would wait for hours, or for years where it was quite wrong.</summary>
    bool StillCounts(DateTimeOffset ends, DateTimeOffset now) => ends > now && ends - now <= limit.Within;

    /// <summary>Should all still count, those go that have the least against them.</summary>
    void Tidy(DateTimeOffset now)
    {
        foreach (var (old, _) in m_Counts.Where(entry => !StillCounts(entry.Value.Ends, now)).ToList()) m_Counts.Remove(old);
        if (m_Counts.Count < c_MostKeys) return;
        foreach (var (least, _) in m_Counts.OrderBy(static entry => entry.Value.Count).Take(c_MostKeys / 2).ToList()) m_Counts.Remove(least);
    }
}
