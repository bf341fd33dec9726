namespace PawBrawl.Netplay.Sessions;

/// <summary>
/// How often somebody may come. The whole session is sent for each arrival, and all who are there hear of it: whoever came and
/// went without end would keep them busy.
/// </summary>
sealed class Arrivals
{
    /// <summary>So many at once, and one more after so many seconds.</summary>
    readonly record struct Share(double AtOnce, double Every);

    /// <summary>Of one who has been here or is expected, and of all others together: one person can be many guests.</summary>
    static readonly Share s_Own = new(6, 10), s_Strangers = new(ServerSession.c_MostPlayers, 2);

    const string c_Strangers = "";

    readonly Dictionary<string, (double Left, double At)> m_Left = [];

    /// <param name="userId">None for a stranger.</param>
    /// <param name="now">In seconds.</param>
    public bool HasRoom(string? userId, double now) => Left(userId, now) >= 1;

    public void Add(string? userId, double now) => m_Left[userId ?? c_Strangers] = (Left(userId, now) - 1, now);

    double Left(string? userId, double now)
    {
        var share = userId == null ? s_Strangers : s_Own;
        return m_Left.TryGetValue(userId ?? c_Strangers, out var last) ? Math.Min(share.AtOnce, last.Left + (now - last.At) / share.Every) : share.AtOnce;
    }
}
