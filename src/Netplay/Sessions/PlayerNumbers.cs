namespace PawBrawl.Netplay.Sessions;

/// <summary>
/// Numbers the players of a session in the order in which they first came. In a shared session the lowest number that is there leads, and
/// who goes, as for a match, has his own again when he comes back: whoever was faster, or has never gone.
/// </summary>
/// <param name="order">User ids of those who came to an earlier session of the same players.</param>
sealed class PlayerNumbers(IEnumerable<string> order)
{
    readonly Dictionary<string, int> m_Known = order.Index().ToDictionary(static entry => entry.Item, static entry => entry.Index);
    int m_Strangers;

    public int Next => m_Known.Count + m_Strangers;

    /// <param name="userId">None for one who gets a new number each time.</param>
    public int Take(string? userId)
    {
        int next = Next;
        if (userId == null) m_Strangers++;
        else if (!m_Known.TryAdd(userId, next)) return m_Known[userId];
        return next;
    }
}
