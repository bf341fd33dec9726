namespace PawBrawl.LocalServices.Api;

/// <summary>
/// Every caller has a share of the services: a few of his requests are worked on at once, and his others wait for these. Nobody
/// else does.
/// </summary>
sealed class Turns
{
    /// <summary>Of one player. A game asks for about ten things when its player comes.</summary>
    const int c_AtOnce = 2, c_MostOpen = 50;

    /// <summary>Of all who are not signed in at one network address: a whole school may begin at the same moment.</summary>
    const int c_StrangersAtOnce = 4, c_MostOpenOfStrangers = 1000;

    sealed class Line(int atOnce)
    {
        public readonly SemaphoreSlim Free = new(atOnce);
        public int Open;
    }

    readonly Dictionary<string, Line> m_Lines = [];

    /// <param name="ticket">None for who is not signed in.</param>
    /// <param name="waits">The request waits for something to happen, and costs nothing meanwhile.</param>
    /// <exception cref="ApiError">He has far more requests open than any game.</exception>
    public async ValueTask<object?> Take(string? ticket, string address, bool waits, Func<ValueTask<object?>> work)
    {
        string caller = ticket ?? address;
        Line line;
        lock (m_Lines)
        {
            if (!m_Lines.TryGetValue(caller, out line!)) m_Lines.Add(caller, line = new(ticket != null ? c_AtOnce : c_StrangersAtOnce));
            if (line.Open >= (ticket != null ? c_MostOpen : c_MostOpenOfStrangers)) throw new ApiError("TOO_MANY_REQUESTS", "These are too many requests at once.");
            line.Open++;
        }
        try
        {
            if (waits) return await work();
            await line.Free.WaitAsync();
            try { return await work(); }
            finally { line.Free.Release(); }
        }
        finally
        {
            lock (m_Lines)
                if (--line.Open == 0) m_Lines.Remove(caller);
        }
    }
}
