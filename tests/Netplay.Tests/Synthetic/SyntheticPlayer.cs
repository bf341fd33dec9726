using PawBrawl.Netplay.Replication;
using PawBrawl.Netplay.Sessions;

namespace PawBrawl.Netplay.Synthetic;

/// <summary>A client that steers its avatar, predicts it and corrects it.</summary>
public sealed class SyntheticPlayer
{
    const int c_Kept = 64;

    readonly Random m_Random;
    readonly double m_Tick;
    readonly Pose[] m_Poses = new Pose[c_Kept];
    readonly uint[] m_Inputs = new uint[c_Kept];
    double m_NextTick;
    uint m_Input;
    int m_NextTurn, m_LastTick, m_LastSnapshot;

    public SyntheticPlayer(int ticksPerSecond, int seed)
    {
        m_Tick = 1.0 / ticksPerSecond;
        m_Random = new Random(seed);
        Clock = new ClientClock(m_Tick);
        Factory.Created += part =>
        {
            if (part is not Avatar a) return;
            a.Boomed += n => Booms.Add(n);
        };
        Session = new ClientSession(new NetworkWorld(isServer: false, Factory));
    }

    public PlainFactory Factory { get; } = new();
    public ClientSession Session { get; }
    public ClientClock Clock { get; }
    public Avatar? Avatar { get; private set; }

    /// <summary>Seconds of the clock from which on the player keeps still.</summary>
    public double QuietFrom { get; set; } = double.MaxValue;

    public int CallsMade { get; private set; }
    public List<int> Booms { get; } = [];
    public int Predictions { get; private set; }
    public List<double> Corrections { get; } = [];
    public Action? Shown { get; set; }

    public void Receive(byte[] datagram, double now)
    {
        if (!Session.Receive(datagram)) throw new InvalidDataException("The client could not read a packet of the server.");
        int tick = Session.World.Tick;
        if (Session.Snapshots == 0 || tick == m_LastSnapshot) return;
        m_LastSnapshot = tick;
        bool first = Clock.Tick == 0;
        Clock.TakeSnapshot(now, tick, Session.Slack, Session.RoundTrip);
        if (Avatar == null) Avatar = Session.World.Objects.Where(o => o.HasInputAuthority).Select(o => o.Get<Avatar>()).First(a => a != null);
        if (first)
        {
            m_NextTick = now;
            m_LastTick = Clock.Tick;
            Array.Fill(m_Poses, Pose.Of(Avatar!));
        }
        else if (tick <= m_LastTick && m_LastTick - tick < c_Kept - 2) Compare(tick);
    }

    public void Turn(double now)
    {
        if (Avatar == null)
        {
            if (now < m_NextTick) return;
            m_NextTick = now + m_Tick;
            Session.SendInput(0, 0); // reports what has come of the welcome
            return;
        }
        while (now >= m_NextTick)
        {
            m_NextTick += m_Tick / Clock.Pace;
            Session.World.Show(Clock.Shown(now));
            Shown?.Invoke();
            int tick = Clock.NextTick(now);
            Steer(tick, now);
            for (; m_LastTick < tick; m_LastTick++)
            {
                m_Inputs[m_LastTick + 1 & c_Kept - 1] = m_Input;
                m_Poses[m_LastTick + 1 & c_Kept - 1] = m_Poses[m_LastTick & c_Kept - 1].Next(m_Input, (float)m_Tick);
            }
            if (now < QuietFrom && m_Random.NextDouble() < 2 * m_Tick) Avatar.RPC_Cast(++CallsMade, Avatar.Position);
            Session.SendInput(tick, m_Inputs[tick & c_Kept - 1]);
        }
    }

    void Steer(int tick, double now)
    {
        if (now >= QuietFrom) m_Input = 0;
        else if (tick >= m_NextTurn)
        {
            m_NextTurn = tick + m_Random.Next(8, 40);
            var (sin, cos) = Math.SinCos(m_Random.NextDouble() * Math.Tau);
            m_Input = (byte)(sbyte)(cos * 127) | (uint)(byte)(sbyte)(sin * 127) << 8;
        }
    }

    void Compare(int tick)
    {
        Predictions++;
        var real = Pose.Of(Avatar!);
        if (real == m_Poses[tick & c_Kept - 1]) return;
        var before = m_Poses[m_LastTick & c_Kept - 1];
        m_Poses[tick & c_Kept - 1] = real;
        for (int t = tick + 1; t <= m_LastTick; t++)
            m_Poses[t & c_Kept - 1] = m_Poses[t - 1 & c_Kept - 1].Next(m_Inputs[t & c_Kept - 1], (float)m_Tick);
        Corrections.Add(Pose.Distance(before, m_Poses[m_LastTick & c_Kept - 1]));
    }
}
