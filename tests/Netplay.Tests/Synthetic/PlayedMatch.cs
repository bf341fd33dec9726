using PawBrawl.Harness;
using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Netplay.Synthetic;

/// <summary>
/// A server and six players who join one after another, over a simulated line. Every snapshot that a player applies is
/// compared with the server's state of that tick, word for word.
/// </summary>
public sealed class PlayedMatch
{
    readonly SimulatedLine m_Line;
    readonly int m_Rate, m_SnapshotRate, m_Seed;
    readonly double m_Seconds;
    readonly Random m_Random;
    readonly SyntheticMatch m_Match;
    readonly int[] m_LastCast = new int[SyntheticMatch.c_Players];
    readonly Dictionary<int, int> m_SeatOf = [];

    public PlayedMatch(SimulatedLine line, double seconds, int seed, int rate = 60, int snapshotRate = 30)
    {
        (m_Line, m_Seconds, m_Seed, m_Rate, m_SnapshotRate) = (line, seconds, seed, rate, snapshotRate);
        m_Random = new Random(seed + 1);
        Server = new ServerSession(new NetworkWorld(isServer: true, new PlainFactory()));
        m_Match = new SyntheticMatch(World, rate, seed) { MovesAvatars = false, MakesEvents = false };
        for (int i = 0; i < SyntheticMatch.c_Players; i++)
        {
            int player = i;
            m_Match.Avatars[i].Cast += number =>
            {
                Casts++;
                if (number != ++m_LastCast[player]) Disorder++;
            };
        }
        Server.Send = (seat, datagram) =>
        {
            if (IsCut?.Invoke(seat, false, m_Line.Now) == true) return;
            var player = Players[seat];
            m_Line.Send(datagram, data =>
            {
                player.Receive(data, m_Line.Now);
                Compare(player.Session);
            });
        };
    }

    public ServerSession Server { get; }
    public NetworkWorld World => Server.World;
    public List<SyntheticPlayer> Players { get; } = [];

    /// <summary>Whether the line to a seat (up or down) is dead at that time.</summary>
    public Func<int, bool, double, bool>? IsCut { get; set; }

    /// <summary>Whether the server's program hangs at that time, which is then lost to it.</summary>
    public Func<double, bool>? Hangs { get; set; }

    public int Casts { get; private set; }
    public int Booms { get; private set; }
    /// <summary>Calls that came twice, late or not at all, as the server saw them.</summary>
    public int Disorder { get; private set; }
    public long BytesUp { get; private set; }
    public int PacketsUp { get; private set; }

    public void Play()
    {
        double tick = 1.0 / m_Rate, next = 0, last = 0, due = 0;
        for (int ms = 0; ms < (m_Seconds + 4) * 1000; ms++)
        {
            double now = ms / 1000.0;
            Server.TickPhase = (float)((now - last) / tick);
            m_Line.Turn(now);
            if (Hangs?.Invoke(now) == true) next = now + tick;
            if (now >= next)
            {
                (last, next) = (now, next + tick);
                Step(now, (float)tick);
                if (Players.Count < SyntheticMatch.c_Players && now > Players.Count + 1) Join();
                due += (double)m_SnapshotRate / m_Rate;
                if (due >= 1)
                {
                    due--;
                    Server.SendSnapshots();
                }
            }
            foreach (var player in Players) player.Turn(now);
        }
    }

    void Step(double now, float seconds)
    {
        World.BeginTick();
        if (now < m_Seconds)
        {
            m_Match.Step();
            if (m_Random.NextDouble() < 3 * seconds)
            {
                m_Match.Avatars[0].RPC_Boom(++Booms, default);
                m_Match.Avatars[1].RPC_Cheer(World.Tick);
            }
            if (m_Random.NextDouble() < seconds) m_Match.ReplacePickup();
        }
        for (int seat = 0; seat < Players.Count; seat++)
            Pose.Of(m_Match.Avatars[seat]).Next(Server.NextInput(seat), seconds).ApplyTo(m_Match.Avatars[seat]);
        World.EndTick();
        Server.EndTick();
    }

    void Join()
    {
        int seat = Players.Count;
        var player = new SyntheticPlayer(m_Rate, m_Seed * 10 + seat) { QuietFrom = m_Seconds };
        Players.Add(player);
        player.Session.Send = datagram =>
        {
            BytesUp += datagram.Length;
            PacketsUp++;
            if (IsCut?.Invoke(seat, true, m_Line.Now) != true) m_Line.Send(datagram, data => Server.Receive(seat, data));
        };
        Server.Join(new PlayerRef(seat));
    }

    /// <summary>A player's words of a tick are the server's words of that tick, every one.</summary>
    public void Compare(ClientSession client)
    {
        int tick = client.World.Tick;
        if (!client.HasJoined || World.Tick - tick >= WordHistory.Ticks) return;
        foreach (var copy in client.World.Objects)
        {
            if (World.Find(copy.Id) is not { } o) continue;
            if (!o.History!.At(tick).SequenceEqual(copy.Words)) throw new InvalidDataException($"{o} differs at tick {tick}.");
        }
    }

    /// <summary>Objects and words that are not the same everywhere once all is quiet.</summary>
    public int Differences() => Players.Sum(p => Math.Abs(p.Session.World.Objects.Count - World.Objects.Count)
        + World.Objects.Count(o => p.Session.World.Find(o.Id) is not { } copy || !copy.Words.AsSpan().SequenceEqual(o.Words)));

    /// <summary>The same for the same seed, and for nothing else.</summary>
    public string Outcome() => string.Join(",", World.Objects.Select(o => o.Words.Aggregate(o.Id, HashCode.Combine)))
        .GetHashCode(StringComparison.Ordinal) + ":" + string.Join(",", Players.Select(p => p.Predictions));
}
