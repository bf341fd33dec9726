namespace PawBrawl.Netplay.Sessions;

/// <summary>
/// Numbers the players of a session in the order in which they first came. In a shared session the lowest number that is there leads, and
/// who goes, as for a match, has his own again when he comes back: whoever was faster, or has never gone. No number is given to two, as long as fewer come than there are.
/// </summary>
/// <param name="order">User ids of those who came to an earlier session of the same players.</param>
sealed class PlayerNumbers(IReadOnlyCollection<string> order)
{
    readonly Dictionary<string, int> m_Known = order.Index().ToDictionary(static entry => entry.Item, static entry => entry.Index);

    /// <summary>When the others came.</summary>
    readonly Dictionary<string, double> m_Came = [];

    public int Next { get; private set; } = order.Count;

    /// <param name="userId">None for one who gets a new number each time.</param>
    public int Take(string? userId, double now)
    {
        if (userId != null && m_Known.TryGetValue(userId, out int own)) return own;
        if (userId != null) (m_Known[userId], m_Came[userId]) = (Next, now);
        if (userId == null && Next >= PlayerRef.c_FirstBot) Next = 0;
        return Next++;
    }

    /// <summary>For the first time. Who was only away for a moment, or for a match, has come long ago.</summary>
    public bool HasComeSince(string userId, double time) => m_Came.GetValueOrDefault(userId, double.NegativeInfinity) > time;

    /// <summary>None for who has never been there, or has lost his place.</summary>
    public int? Of(string? userId) => userId != null && m_Known.TryGetValue(userId, out int own) ? own : null;

    /// <summary>He has lost his place.</summary>
    public void Forget(string userId) => m_Known.Remove(userId);
}
