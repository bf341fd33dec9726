namespace PawBrawl.Netplay.Sessions;

/// <summary>
/// How often somebody may come. The whole session is sent for each arrival, and all who are there hear of it: whoever came and
/// went without end would keep them busy.
/// </summary>
sealed class Arrivals
{
    const int c_MostKept = 200;

    readonly Dictionary<string, Allowance> m_Own = [];

    /// <summary>All together, as one person can be many guests.</summary>
    readonly Allowance m_Strangers = new(ServerSession.c_MostPlayers, 2);

    /// <param name="userId">Of one who has been here or is expected; none for a stranger.</param>
    /// <param name="now">In seconds.</param>
    public bool HasRoom(string? userId, double now) => Of(userId).Wait(now) == 0;

    public void Add(string? userId, double now) => Of(userId).Spend(now);

    Allowance Of(string? userId)
    {
        if (userId == null) return m_Strangers;
        if (m_Own.TryGetValue(userId, out var own)) return own;
        if (m_Own.Count >= c_MostKept) m_Own.Clear();
        m_Own.Add(userId, own = new(6, 10));
        return own;
    }
}
