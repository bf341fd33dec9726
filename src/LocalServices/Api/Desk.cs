using System.Diagnostics;

namespace PawBrawl.LocalServices.Api;

/// <summary>
/// So many requests are worked on at once, and no network address ever has all places. The others wait, and the next one is always from the address
/// that has had least since they wait; there the queues take turns. What takes long counts for as much: whoever asks for little does not wait for
/// as many long answers, and whoever asks now and then comes before those who always do.
/// </summary>
/// <param name="countsTime">Otherwise each turn counts the same.</param>
sealed class Desk(int places, bool countsTime = true)
{
    /// <summary>Seconds that any turn counts at least, and the most that an address has had when it begins to wait: it may have been busy while nobody else was, or its last one held up by a slow disk.</summary>
    const double c_Least = 0.0002, c_Most = 0.05;

    /// <summary>With so many known addresses, or queues of one, those go where nobody is. They are looked through once in so many turns.</summary>
    const int c_TidyAt = 2000, c_TidyEvery = 1000;

    sealed class Line
    {
        public readonly Queue<TaskCompletionSource> Waiting = [];

        /// <summary>The number of its last turn; 0 before the first.</summary>
        public long LastTurn;
    }

    sealed class Address
    {
        public readonly Dictionary<string, Line> Lines = [];

        /// <summary>In which somebody waits.</summary>
        public readonly List<Line> Busy = [];
        public int Inside, Waiting;

        /// <summary>In seconds of work, on the clock of those who wait.</summary>
        public double Had;
    }

    readonly Dictionary<string, Address> m_Addresses = [];

    /// <summary>From which somebody waits.</summary>
    readonly List<Address> m_Waiting = [];
    readonly int m_MostOfAddress = (places + 1) / 2;
    int m_Free = places;
    long m_Turn, m_TidyAfter;

    /// <summary>What the address had that was served last. Who had less before that is next, and has as much from then on.</summary>
    double m_Clock;

    /// <param name="queue">In which the caller stands among those of his address.</param>
    /// <returns>To be disposed when the work is done, which may happen twice.</returns>
    public ValueTask<IDisposable> Enter(string address, string queue = "") => EnterUnless(CancellationToken.None, address, queue);

    /// <summary>The same for one who may go before his turn comes.</summary>
    public async ValueTask<IDisposable> EnterUnless(CancellationToken gone, string address, string queue)
    {
        Address? from;
        TaskCompletionSource? turn = null;
        lock (m_Addresses)
        {
            if (!m_Addresses.TryGetValue(address, out from))
            {
                Tidy();
                m_Addresses.Add(address, from = new());
            }
            if (!from.Lines.TryGetValue(queue, out var line))
            {
                // However many guests a program is, and never lets its last request end.
                if (from.Lines.Count >= c_TidyAt)
                    foreach (var (old, _) in from.Lines.Where(static known => known.Value.Waiting.Count == 0).ToList()) from.Lines.Remove(old);
                from.Lines.Add(queue, line = new());
            }
            if (m_Free > 0 && from.Inside < m_MostOfAddress) Take(from, line);
            else
            {
                if (from.Waiting++ == 0)
                {
                    from.Had = Math.Min(from.Had, m_Clock + c_Most);
                    m_Waiting.Add(from);
                }
                if (line.Waiting.Count == 0) from.Busy.Add(line);
                line.Waiting.Enqueue(turn = new(TaskCreationOptions.RunContinuationsAsynchronously));
            }
        }
        if (turn == null) return new Place(this, from);
        try { await turn.Task.WaitAsync(gone); }
        catch (OperationCanceledException)
        {
            // His turn comes all the same, and is given back at once.
            _ = turn.Task.ContinueWith(_ => Leave(from, TimeSpan.Zero), TaskScheduler.Default);
            throw;
        }
        return new Place(this, from);
    }

    void Take(Address from, Line line)
    {
        m_Free--;
        from.Inside++;
        m_Clock = Math.Max(from.Had, m_Clock);
        from.Had = m_Clock + c_Least;
        line.LastTurn = ++m_Turn;
    }

    void Leave(Address from, TimeSpan time)
    {
        TaskCompletionSource next;
        lock (m_Addresses)
        {
            m_Free++;
            if (countsTime) from.Had += time.TotalSeconds;
            if (--from.Inside == 0 && from.Waiting == 0) from.Lines.Clear();
            if (m_Waiting.Where(address => address.Inside < m_MostOfAddress).MinBy(static address => address.Had) is not { } first) return;
            var line = first.Busy.MinBy(static line => line.LastTurn)!;
            Take(first, line);
            if (--first.Waiting == 0) m_Waiting.Remove(first);
            next = line.Waiting.Dequeue();
            if (line.Waiting.Count == 0) first.Busy.Remove(line);
        }
        next.SetResult();
    }

    void Tidy()
    {
        if (m_Addresses.Count < c_TidyAt || m_Turn < m_TidyAfter) return;
        m_TidyAfter = m_Turn + c_TidyEvery;
        foreach (var (name, _) in m_Addresses.Where(static known => known.Value is { Inside: 0, Waiting: 0 }).ToList()) m_Addresses.Remove(name);
    }

    sealed class Place(Desk desk, Address from) : IDisposable
    {
        readonly long m_Since = Stopwatch.GetTimestamp();
        int m_HasLeft;

        public void Dispose()
        {
            if (Interlocked.Exchange(ref m_HasLeft, 1) == 0) desk.Leave(from, Stopwatch.GetElapsedTime(m_Since));
        }
    }
}
