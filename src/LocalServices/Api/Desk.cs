using System.Diagnostics;

namespace PawBrawl.LocalServices.Api;

/// <summary>
/// So many requests are worked on at once, and no network address ever has all places. The others wait: addresses take turns, and so do the
/// queues of each address. The next one is always who was served longest ago: whoever asks now and then comes before those who always do.
/// </summary>
/// <param name="turnsASecond">As many turns each second of work counts as: short ones do not wait for as many long ones. None where all take as long.</param>
sealed class Desk(int places, int turnsASecond = Desk.c_Short)
{
    /// <summary>Most requests are answered in half a thousandth of a second.</summary>
    const int c_Short = 2000;

    /// <summary>Turns after which an address is as good as new, and how many are known before those are forgotten.</summary>
    const int c_Memory = 1000, c_TidyAt = 2000;

    sealed class Line
    {
        public readonly Queue<TaskCompletionSource<IDisposable>> Waiting = [];

        /// <summary>The number of its last turn, or a later one when that took long; 0 before the first.</summary>
        public long LastTurn;
    }

    sealed class Address(string name, long lastTurn)
    {
        public readonly string Name = name;
        public readonly Dictionary<string, Line> Lines = [];

        /// <summary>In which somebody waits.</summary>
        public readonly List<Line> Busy = [];
        public int Inside, Waiting;
        public long LastTurn = lastTurn;
    }

    readonly Dictionary<string, Address> m_Addresses = [];

    /// <summary>From which somebody waits.</summary>
    readonly List<Address> m_Waiting = [];
    readonly int m_MostOfAddress = (places + 1) / 2;
    int m_Free = places;
    long m_Turn, m_TidyAfter;

    /// <param name="queue">In which the caller stands among those of his address.</param>
    /// <returns>To be disposed when the work is done, which may happen twice.</returns>
    public ValueTask<IDisposable> Enter(string address, string queue = "") => EnterUnless(CancellationToken.None, address, queue);

    /// <summary>The same for one who may go before his turn comes.</summary>
    public async ValueTask<IDisposable> EnterUnless(CancellationToken gone, string address, string queue)
    {
        Address? from;
        TaskCompletionSource<IDisposable>? turn = null;
        lock (m_Addresses)
        {
            if (!m_Addresses.TryGetValue(address, out from))
            {
                Tidy();
                m_Addresses.Add(address, from = new(address, m_Turn - c_Memory));
            }
            if (!from.Lines.TryGetValue(queue, out var line))
            {
                // However many guests a program is, and never lets its last request end.
                if (from.Lines.Count >= c_TidyAt)
                    foreach (var (old, _) in from.Lines.Where(static known => known.Value.Waiting.Count == 0).ToList()) from.Lines.Remove(old);
                from.Lines.Add(queue, line = new());
            }
            if (m_Free > 0 && from.Inside < m_MostOfAddress) return Take(from, line);
            else
            {
                if (from.Waiting++ == 0) m_Waiting.Add(from);
                if (line.Waiting.Count == 0) from.Busy.Add(line);
                line.Waiting.Enqueue(turn = new(TaskCreationOptions.RunContinuationsAsynchronously));
            }
        }
        try { return await turn.Task.WaitAsync(gone); }
        catch (OperationCanceledException)
        {
            // His turn comes all the same, and is given back at once.
            _ = turn.Task.ContinueWith(static turn => turn.Result.Dispose(), TaskScheduler.Default);
            throw;
        }
    }

    Place Take(Address from, Line line)
    {
        m_Free--;
        from.Inside++;
        m_Turn++;
        from.LastTurn = Later(Math.Max(from.LastTurn, m_Turn - 1), 1);
        line.LastTurn = Later(Math.Max(line.LastTurn, m_Turn - 1), 1);
        return new(this, from, line);
    }

    /// <summary>However long somebody was here, he is as good as new after a while.</summary>
    long Later(long turn, long more) => Math.Min(turn + more, m_Turn + c_Memory);

    void Leave(Address from, Line served, TimeSpan time)
    {
        Place place;
        TaskCompletionSource<IDisposable> next;
        lock (m_Addresses)
        {
            m_Free++;
            long turns = (long)(time.TotalSeconds * turnsASecond);
            (from.LastTurn, served.LastTurn) = (Later(from.LastTurn, turns), Later(served.LastTurn, turns));
            if (--from.Inside == 0 && from.Waiting == 0) from.Lines.Clear();
            if (m_Waiting.Where(address => address.Inside < m_MostOfAddress).MinBy(static address => address.LastTurn) is not { } first) return;
            var line = first.Busy.MinBy(static line => line.LastTurn)!;
            place = Take(first, line);
            if (--first.Waiting == 0) m_Waiting.Remove(first);
            next = line.Waiting.Dequeue();
            if (line.Waiting.Count == 0) first.Busy.Remove(line);
        }
        next.SetResult(place);
    }

    void Tidy()
    {
        if (m_Addresses.Count < c_TidyAt || m_Turn < m_TidyAfter) return;
        m_TidyAfter = m_Turn + c_Memory;
        foreach (var old in m_Addresses.Values.Where(address => address.Inside == 0 && address.Waiting == 0 && address.LastTurn <= m_Turn - c_Memory).ToList()) m_Addresses.Remove(old.Name);
    }

    sealed class Place(Desk desk, Address from, Line line) : IDisposable
    {
        readonly long m_Since = Stopwatch.GetTimestamp();
        int m_HasLeft;

        public void Dispose()
        {
            if (Interlocked.Exchange(ref m_HasLeft, 1) == 0) desk.Leave(from, line, Stopwatch.GetElapsedTime(m_Since));
        }
    }
}
