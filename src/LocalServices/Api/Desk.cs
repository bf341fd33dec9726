namespace PawBrawl.LocalServices.Api;

/// <summary>
/// So many requests are worked on at once, and no network address ever has all places. The others wait: addresses take turns, and so do the
/// queues of each address. The next one is always who was served longest ago, so whoever has asked for nothing else here comes first.
/// </summary>
sealed class Desk(int places)
{
    sealed class Line
    {
        public readonly Queue<TaskCompletionSource> Waiting = [];

        /// <summary>The number of its last turn; 0 before the first.</summary>
        public long LastTurn;
    }

    /// <summary>Known for as long as anybody from there is inside or waits.</summary>
    sealed class Address(string name)
    {
        public readonly string Name = name;
        public readonly Dictionary<string, Line> Lines = [];
        public int Inside, Waiting;
        public long LastTurn;
    }

    readonly Dictionary<string, Address> m_Addresses = [];
    readonly int m_MostOfAddress = (places + 1) / 2;
    int m_Free = places;
    long m_Turn;

    /// <param name="queue">In which the caller stands among those of his address.</param>
    /// <returns>To be disposed when the work is done, which may happen twice.</returns>
    public async ValueTask<IDisposable> Enter(string address, string queue = "")
    {
        Address? from;
        TaskCompletionSource? turn = null;
        lock (m_Addresses)
        {
            if (!m_Addresses.TryGetValue(address, out from)) m_Addresses.Add(address, from = new(address));
            if (!from.Lines.TryGetValue(queue, out var line)) from.Lines.Add(queue, line = new());
            if (m_Free > 0 && from.Inside < m_MostOfAddress) Take(from, line);
            else
            {
                from.Waiting++;
                line.Waiting.Enqueue(turn = new(TaskCreationOptions.RunContinuationsAsynchronously));
            }
        }
        if (turn != null) await turn.Task;
        return new Place(this, from);
    }

    void Take(Address from, Line line)
    {
        m_Free--;
        from.Inside++;
        from.LastTurn = line.LastTurn = ++m_Turn;
    }

    void Leave(Address from)
    {
        TaskCompletionSource next;
        lock (m_Addresses)
        {
            m_Free++;
            if (--from.Inside == 0 && from.Waiting == 0) m_Addresses.Remove(from.Name);
            if (m_Addresses.Values.Where(address => address.Waiting > 0 && address.Inside < m_MostOfAddress).MinBy(static address => address.LastTurn) is not { } first) return;
            var line = first.Lines.Values.Where(static line => line.Waiting.Count > 0).MinBy(static line => line.LastTurn)!;
            Take(first, line);
            first.Waiting--;
            next = line.Waiting.Dequeue();
        }
        next.SetResult();
    }

    sealed class Place(Desk desk, Address from) : IDisposable
    {
        int m_HasLeft;

        public void Dispose()
        {
            if (Interlocked.Exchange(ref m_HasLeft, 1) == 0) desk.Leave(from);
        }
    }
}
