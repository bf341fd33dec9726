namespace PawBrawl.Netplay.Sessions;

/// <summary>
/// Numbers the players of a session in the order in which they come; in a shared session the lowest number leads. Who left one together,
/// as for a match, get numbers in their old order when they come back, whoever is faster.
/// </summary>
sealed class PlayerNumbers
{
    /// <summary>Seconds within which the last players of a session leave together.</summary>
    const double c_Together = 10;

    /// <summary>Of late.</summary>
    readonly List<(string UserId, int Number, double At)> m_Left = [];
    readonly Dictionary<string, int> m_Kept = [];

    /// <param name="together">Who left the session before this one together, in their old order.</param>
    public PlayerNumbers(IEnumerable<string> together) => Keep(together);

    public int Next { get; private set; }

    /// <summary>Who left together, if nobody is there any more.</summary>
    public IReadOnlyList<string> Together { get; private set; } = [];

    public int Take(string? userId)
    {
        Together = [];
        return userId != null && m_Kept.Remove(userId, out int kept) ? kept : Next++;
    }

    /// <param name="now">In seconds.</param>
    public void GiveBack(string? userId, int number, double now, bool isLast)
    {
        m_Left.RemoveAll(player => player.UserId == userId || player.At < now - c_Together);
        if (userId != null) m_Left.Add((userId, number, now));
        if (!isLast) return;
        // Who comes back and goes again before the others are there does not get before them by it.
        if (m_Left.Count == 1) m_Left.AddRange(m_Kept.Select(away => (away.Key, away.Value, now)));
        Keep(m_Left.OrderBy(static player => player.Number).Select(static player => player.UserId));
    }

    void Keep(IEnumerable<string> together)
    {
        Together = [.. together];
        m_Kept.Clear();
        foreach (string userId in Together) m_Kept[userId] = Next++;
    }
}
