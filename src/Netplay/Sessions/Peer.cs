using PawBrawl.Netplay.Replication;

namespace PawBrawl.Netplay.Sessions;

/// <summary>What the server keeps of one connected player.</summary>
sealed class Peer(PlayerRef player, int seat, NetworkWorld world)
{
    /// <summary>A base this old is copied aside, before the history comes round to it.</summary>
    const int c_KeepAfter = WordHistory.Ticks - 16;

    const int c_FarthestOlder = 31;

    /// <summary>
    /// Bytes for one player at once, and in a tick: half as much again as a lively match takes on a bad line. Whoever acknowledges nothing is
    /// told everything again each time, and could have a server's line filled with that.
    /// </summary>
    const int c_BytesAtOnce = 200_000, c_BytesPerTick = 400;

    /// <summary>The round trip is the average of about so many measures, half a second.</summary>
    const int c_Measures = 16;

    readonly int[] m_Sent = new int[WordHistory.Ticks];
    readonly int[] m_Acknowledged = new int[16];
    readonly uint[] m_Inputs = new uint[WordHistory.Ticks];
    readonly int[] m_InputTicks = new int[WordHistory.Ticks];
    Dictionary<NetworkObject, int[]>? m_Kept;
    int m_Acknowledgements, m_Measures;
    uint m_LastInput;

    public PlayerRef Player { get; } = player;

    /// <summary>What the others are told of him; none where they need not know.</summary>
    public string? UserId { get; init; }
    public int Seat { get; } = seat;
    public Outbox Outbox { get; } = new(world.Events);

    /// <summary>Reads the states that a player of a shared session holds.</summary>
    public StateCodec Codec { get; } = new();

    /// <summary>The whole session as it was when the player came, until it has got it.</summary>
    public Welcome? Welcome { get; set; }

    /// <summary>The newest tick that the player is known to have: what its snapshots are written against.</summary>
    public int Base { get; private set; } = world.Tick;

    /// <summary>The base of a player who has been silent for long stands apart from all others'.</summary>
    public bool HasKeptBase => m_Kept != null;

    public int NewestInput { get; private set; }

    /// <summary>By how many ticks the newest input came before it was needed.</summary>
    public float Slack { get; private set; } = 99;

    /// <summary>Ticks from a state's leaving until the player's word that it has come.</summary>
    public float RoundTrip { get; private set; }

    /// <summary>Number of the last event taken from the player.</summary>
    public int EventsSeen { get; set; }

    public int CallsLeft { get; set; }
    public int PacketsLeft { get; set; } = ServerSession.c_PacketsPerSnapshot;
    public int Strikes { get; set; }
    public int MissedInputs { get; private set; }
    public long BytesSent { get; set; }

    /// <summary>By the session's ticks.</summary>
    public Allowance Traffic { get; } = new(c_BytesAtOnce, 1.0 / c_BytesPerTick);
    public int PacketsSent { get; set; }

    /// <summary>The tick of the latest state that has left for him.</summary>
    public int SentAt { get; private set; }

    public void Sent(int tick) => m_Sent[tick & WordHistory.Ticks - 1] = SentAt = tick;

    /// <summary>Ignores ticks that are old or were never sent.</summary>
    public void Acknowledge(int tick, float tickPhase)
    {
        if (Welcome != null)
        {
            if (tick != Welcome.Tick) return;
            Measure(Welcome.FirstSentAt, tickPhase);
            Welcome = null;
            Outbox.PacketArrived(tick);
            return;
        }
        if (tick <= Base || tick <= world.Tick - WordHistory.Ticks + 2 || m_Sent[tick & WordHistory.Ticks - 1] != tick) return;
        Measure(tick, tickPhase);
        Base = tick;
        m_Kept = null;
        m_Acknowledged[m_Acknowledgements++ & 15] = tick;
        Outbox.PacketArrived(tick);
    }

    void Measure(int sentAt, float tickPhase)
    {
        m_Measures = Math.Min(m_Measures + 1, c_Measures);
        RoundTrip += (world.Tick + tickPhase - sentAt - RoundTrip) / m_Measures;
    }

    /// <summary>An acknowledged tick before the base, to read the course of things from; 0 for none.</summary>
    public int OlderBase()
    {
        int best = 0;
        if (m_Kept != null) return best;
        foreach (int tick in m_Acknowledged)
            if (tick > best && tick < Base) best = tick;
        return Base - best > c_FarthestOlder || world.Tick - best >= WordHistory.Ticks - 2 ? 0 : best;
    }

    public ReadOnlySpan<int> BaseWords(NetworkObject o)
    {
        if (o.BornAt > Base) return o.FirstWords;
        return m_Kept != null && m_Kept.TryGetValue(o, out var kept) ? kept : o.History!.At(Base);
    }

    public void KeepOldBase()
    {
        if (m_Kept != null || world.Tick - Base < c_KeepAfter) return;
        m_Kept = [];
        foreach (var o in world.Objects)
            if (o.History != null && o.BornAt <= Base) m_Kept[o] = o.History.At(Base).ToArray();
    }

    public void TakeInputs(int newest, ReadOnlySpan<uint> inputs, float tickPhase)
    {
        for (int i = 0; i < inputs.Length; i++)
        {
            int tick = newest - i, place = tick & WordHistory.Ticks - 1;
            if (tick <= world.Tick || m_InputTicks[place] == tick) continue;
            m_InputTicks[place] = tick;
            m_Inputs[place] = inputs[i];
        }
        if (newest <= NewestInput) return;
        NewestInput = newest;
        Slack = newest - (world.Tick + tickPhase);
    }

    /// <summary>Until there is one for the running tick.</summary>
    public void TakeInputAtOnce(uint input) => m_LastInput = input;

    /// <summary>The input for the running tick; a missing one repeats the last. Call once a tick.</summary>
    public uint NextInput()
    {
        int place = world.Tick & WordHistory.Ticks - 1;
        if (m_InputTicks[place] == world.Tick) m_LastInput = m_Inputs[place];
        else if (NewestInput > 0) MissedInputs++;
        return m_LastInput;
    }
}
