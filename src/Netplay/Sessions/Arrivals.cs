using System.Net;

namespace PawBrawl.Netplay.Sessions;

/// <summary>
/// How often somebody may come. The whole session is sent for each arrival, and all who are there hear of it: whoever came and
/// went without end would keep them busy.
/// </summary>
sealed class Arrivals
{
    const int c_MostKept = 200;

    readonly Dictionary<string, Allowance> m_Players = [];
    readonly Dictionary<IPAddress, Allowance> m_Addresses = [];

    /// <summary>All together, as one person can be many guests, at some addresses. More than a few of those can use up.</summary>
    readonly Allowance m_Strangers = new(2 * ServerSession.c_MostPlayers, 0.2);

    /// <param name="userId">None for one who has proved no name.</param>
    /// <param name="stranger">From where somebody comes who has not been here and is not expected.</param>
    /// <param name="now">In seconds.</param>
    public bool HasRoom(string? userId, IPAddress? stranger, double now) => Of(userId, stranger).All(allowance => allowance.Wait(now) == 0);

    public void Add(string? userId, IPAddress? stranger, double now)
    {
        foreach (var allowance in Of(userId, stranger)) allowance.Spend(now);
    }

    IEnumerable<Allowance> Of(string? userId, IPAddress? stranger)
    {
        if (userId != null) yield return Of(m_Players, userId, static () => new(6, 10));
        if (stranger == null) yield break;
        yield return Of(m_Addresses, stranger, static () => new(12, 6));
        yield return m_Strangers;
    }

    static Allowance Of<T>(Dictionary<T, Allowance> all, T who, Func<Allowance> make) where T : notnull
    {
        if (all.TryGetValue(who, out var own)) return own;
        if (all.Count >= c_MostKept) all.Clear();
        all.Add(who, own = make());
        return own;
    }
}
