/*
 * Plays a synthetic match between one ServerSession and its ClientSessions in a single process,
 * and measures the server's bytes, time and allocations. Tick advances the match and sends
 * snapshots through Carry into m_Down; clients answer through m_Up, and both queues hold each
 * datagram until m_Now reaches its due tick. The main loop discards a warm-up, then JoiningBytes
 * carries the same match on with a fresh client in seat 0, so it has to come after the steady
 * figures are taken.
 */
using System.Diagnostics;
using PawBrawl.Netplay;
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Sessions;
using PawBrawl.Netplay.Synthetic;

namespace PawBrawl.Benchmarks;

/// <summary>
/// The network's share of a match: 6 avatars and 24 creatures that never rest, 100 ms round trip, 60 ticks and 30
/// snapshots a second, seen by all 6 players.
/// </summary>
public sealed class NetplayBenchmark : Benchmark
{
    /// <summary>
    /// c_OneWay is in ticks: 3 of 60 a second are 50 ms, so 100 ms there and back. Of 240 seconds
    /// the first 120 are warm-up.
    /// </summary>
    const int c_Rate = 60, c_OneWay = 3, c_Seconds = 240, c_WarmUp = 120;

    /// <summary>IP, UDP and the transport's own byte.</summary>
    const int c_Headers = 29;

    /// <summary>The same match through a well-known C# replication library, its types packed by hand to equal precision.</summary>
    const double c_LibraryBytes = 465, c_LibraryMicroseconds = 6.4, c_LibraryJoining = 2100;

    readonly ServerSession m_Server = new(new NetworkWorld(isServer: true, new PlainFactory()));
    readonly Flight m_Down = new(), m_Up = new();
    readonly List<ClientSession> m_Clients = [];
    /// <summary>
    /// m_Spread is the extra delay in ticks for each higher seat; at 0 all lines are alike.
    /// </summary>
    int m_Now, m_Spread;
    long m_CopyTime, m_CopyBytes;

    /// <summary>
    /// The second run needs its own instance, as sessions and queues keep their state. First stops
    /// it at its first "us" figure, the server's tick, so its joining and hostile-packet parts do
    /// not run.
    /// </summary>
    public override IEnumerable<Figure> Measure() => MeasureAlike().Append(new NetplayBenchmark { m_Spread = 1 }.MeasureAlike()
        .Where(f => f.Unit == "us").Select(f => f with { Name = f.Name + ", no two lines alike", Budget = 30 }).First());

    IEnumerable<Figure> MeasureAlike()
    {
        var match = new SyntheticMatch(m_Server.World, c_Rate, seed: 7);
        m_Server.Send = Carry;
        Tick(match);
        for (int i = 0; i < SyntheticMatch.c_Players; i++) Join(i);

        double bytes = 0;
        var times = new List<long>();
        var before = new PeerFigures();
        for (m_Now = 1; m_Now <= c_Seconds * c_Rate; m_Now++)
        {
            // At tick 7200 the sums start afresh, before that tick's work, so bytes, packets and
            // times all leave the warm-up out.
            if (m_Now == c_WarmUp * c_Rate) (bytes, before) = (0, m_Server.Figures(0));
            while (m_Up.TryPeek(out var up) && up.Due <= m_Now) m_Server.Receive(m_Up.Dequeue().Seat, up.Data);
            var (ticks, allocated) = Tick(match);
            if (m_Now >= c_WarmUp * c_Rate) times.Add(ticks);
            bytes += allocated;
            while (m_Down.TryPeek(out var down) && down.Due <= m_Now) m_Clients[m_Down.Dequeue().Seat].Receive(down.Data);
            // Without spread, input sent at 100 arrives at 103 and carries the number 105, two
            // ticks in hand.
            foreach (var client in m_Clients) client.SendInput(m_Now + c_OneWay + 2, 0);
        }

        int measured = (c_Seconds - c_WarmUp) * c_Rate;
        var after = m_Server.Figures(0);
        double packets = after.Packets - before.Packets, sent = after.Bytes - before.Bytes;
        yield return new("match network: a snapshot", sent / packets, "B", c_LibraryBytes);
        // At 30 packets a second the headers alone add 30 * 29 = 870 bytes a second.
        yield return new("match network: to one player, headers included", (sent + packets * c_Headers) / (c_Seconds - c_WarmUp) / 1000, "kB/s", 6);
        // A pair is two ticks, hence the half; the rest turns stopwatch ticks into microseconds.
        yield return new("match network: server, a tick for 6 players", MiddlePair(times) / 2 * 1e6 / Stopwatch.Frequency, "us", c_LibraryMicroseconds);
        yield return new("match network: allocated a tick", bytes / measured, "B", 32);
        yield return new("match network: extra for a joining player", JoiningBytes(match), "B", c_LibraryJoining);
        var noise = new byte[300];
        new Random(1).NextBytes(noise);
        // The upper five bits stay random and the lower three become 2: 0xFF turns into 0xFA.
        noise[0] = (byte)(noise[0] & 0xF8 | 2); // looks like a player's packet
        yield return new("match network: server, a hostile packet", Time(() => m_Server.Receive(1, noise), callsARound: 10_000) * 1000, "us", 1);
    }

    /// <summary>Every second tick sends. The middle leaves out what other programs on the machine cost.</summary>
    static double MiddlePair(List<long> times)
    {
        // Ticks with and without a snapshot differ in cost, so a median of single ticks could fall
        // on either kind. Each pair holds one of both; a last tick without a partner is dropped.
        var pairs = times.Chunk(2).Where(p => p.Length == 2).Select(p => p.Sum()).Order().ToList();
        return pairs[pairs.Count / 2];
    }

    /// <summary>What a late joiner costs above the snapshots that everybody gets.</summary>
    double JoiningBytes(SyntheticMatch match)
    {
        m_Server.Leave(0);
        m_Clients[0] = null!;
        // Join must put the new client into the seat just emptied, since the loop below uses
        // m_Clients[0]. It runs for 60 ticks at most and stops once the server reports the player
        // as joined.
        Join(0);
        for (int end = m_Now + c_Rate; m_Now < end; m_Now++)
        {
            Tick(match);
            while (m_Down.TryPeek(out var down) && down.Due <= m_Now) m_Clients[m_Down.Dequeue().Seat].Receive(down.Data);
            m_Clients[0].SendInput(m_Now + c_OneWay + 2, 0);
            while (m_Up.TryPeek(out var up) && up.Due <= m_Now) m_Server.Receive(m_Up.Dequeue().Seat, up.Data);
            if (m_Server.Figures(0).HasJoined) break;
        }
        return m_Server.Figures(0).Bytes;
    }

    /// <summary>Datagrams on their way, the next to arrive first.</summary>
    sealed class Flight
    {
        /// <summary>
        /// Ordered by due tick only: datagrams due in the same tick come out in no guaranteed
        /// order.
        /// </summary>
        readonly PriorityQueue<(int Due, int Seat, byte[] Data), int> m_Items = new();
        public void Enqueue((int Due, int Seat, byte[] Data) item) => m_Items.Enqueue(item, item.Due);
        public (int Due, int Seat, byte[] Data) Dequeue() => m_Items.Dequeue();
        public bool TryPeek(out (int Due, int Seat, byte[] Data) item) => m_Items.TryPeek(out item, out _);
    }

    (long Time, long Bytes) Tick(SyntheticMatch match)
    {
        m_Server.World.BeginTick();
        match.Step();
        // Carry adds to these while snapshots are sent, so they start at zero each tick and are
        // subtracted at the end. BeginTick and the match's own step stay outside the measurement.
        m_CopyTime = m_CopyBytes = 0;
        long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
        m_Server.World.EndTick();
        m_Server.EndTick();
        if (m_Server.World.Tick % 2 == 0) m_Server.SendSnapshots();
        return (Stopwatch.GetTimestamp() - start - m_CopyTime, GC.GetAllocatedBytesForCurrentThread() - bytes - m_CopyBytes);
    }

    /// <summary>
    /// With a spread of 1, seat 0 waits 3 ticks and seat 5 waits 8.
    /// </summary>
    int OneWay(int seat) => c_OneWay + seat * m_Spread;

    void Join(int player)
    {
        int seat = m_Server.Join(new PlayerRef(player));
        var client = new ClientSession(new NetworkWorld(isServer: false, new PlainFactory()))
        {
            Send = data => m_Up.Enqueue((m_Now + OneWay(seat), seat, data.ToArray())),
        };
        if (seat < m_Clients.Count) m_Clients[seat] = client;
        else m_Clients.Add(client);
    }

    /// <summary>The line's own work is none of the server's.</summary>
    void Carry(int seat, ReadOnlySpan<byte> data)
    {
        long bytes = GC.GetAllocatedBytesForCurrentThread(), start = Stopwatch.GetTimestamp();
        // A span cannot be kept in the queue, so the data is copied; that copy is what the two
        // sums take out of the server's figures.
        m_Down.Enqueue((m_Now + OneWay(seat), seat, data.ToArray()));
        m_CopyTime += Stopwatch.GetTimestamp() - start;
        m_CopyBytes += GC.GetAllocatedBytesForCurrentThread() - bytes;
    }
}
