namespace PawBrawl.LocalServices.Api;

/// <summary>
/// So many requests are worked on at once. Those that must wait stand in queues, which take turns, and no queue ever has all places.
/// Whoever has nothing else here comes before those who always do: however many they send, he waits for one of them at most.
/// </summary>
sealed class Desk(int places)
{
    sealed class Line(string name)
    {
        public readonly string Name = name;
        public readonly Queue<TaskCompletionSource> Waiting = [];
        public int Inside;
    }

    readonly Dictionary<string, Line> m_Lines = [];

    /// <summary>In which somebody waits, the next one first: those that were empty when he came, and all others.</summary>
    readonly List<Line> m_Rare = [], m_Turns = [];
    readonly int m_MostOfQueue = (places + 1) / 2;
    int m_Free = places;

    /// <summary>Until it is disposed, which may be done twice.</summary>
    public async ValueTask<IDisposable> Enter(string queue)
    {
        Line? line;
        TaskCompletionSource? turn = null;
        lock (m_Lines)
        {
            if (!m_Lines.TryGetValue(queue, out line)) m_Lines.Add(queue, line = new(queue));
            if (CanEnter(line)) Take(line);
            else
            {
                if (line.Waiting.Count == 0) (line.Inside == 0 ? m_Rare : m_Turns).Add(line);
                line.Waiting.Enqueue(turn = new(TaskCreationOptions.RunContinuationsAsynchronously));
            }
        }
        if (turn != null) await turn.Task;
        return new Place(this, line);
    }

    bool CanEnter(Line line) => m_Free > 0 && line.Inside < m_MostOfQueue;

    void Take(Line line)
    {
        m_Free--;
        line.Inside++;
    }

    void Leave(Line line)
    {
        TaskCompletionSource next;
        lock (m_Lines)
        {
            m_Free++;
            if (--line.Inside == 0 && line.Waiting.Count == 0) m_Lines.Remove(line.Name);
            if ((m_Rare.Find(CanEnter) ?? m_Turns.Find(CanEnter)) is not { } first) return;
            Take(first);
            next = first.Waiting.Dequeue();
            if (!m_Rare.Remove(first)) m_Turns.Remove(first);
            if (first.Waiting.Count > 0) m_Turns.Add(first);
        }
        next.SetResult();
    }

    sealed class Place(Desk desk, Line line) : IDisposable
    {
        int m_HasLeft;

        public void Dispose()
        {
            if (Interlocked.Exchange(ref m_HasLeft, 1) == 0) desk.Leave(line);
        }
    }
}
