using System.Numerics;
using PawBrawl.Netplay.Replication;

namespace PawBrawl.Netplay.Synthetic;

/// <summary>A fight in which everybody moves all the time, turns, chases, hits, charges and collects.</summary>
public sealed class SyntheticMatch
{
    public const int c_Players = 6, c_Creatures = 24, c_Pickups = 60, c_Deposits = 12;

    readonly NetworkWorld m_World;
    readonly Random m_Random;
    readonly int m_Rate;
    readonly float m_Tick;
    readonly Vector2[] m_Sticks = new Vector2[c_Players];
    readonly List<Creature> m_Creatures = [];
    readonly List<Pickup> m_Pickups = [];
    readonly List<Deposit> m_Deposits = [];
    readonly List<PlayerRecord> m_Records = [];

    /// <param name="ticksPerSecond">Chances are per second, so the fight is the same at any rate.</param>
    public SyntheticMatch(NetworkWorld world, int ticksPerSecond, int seed)
    {
        m_World = world;
        m_Rate = ticksPerSecond;
        m_Tick = 1f / ticksPerSecond;
        m_Random = new Random(seed);
        for (int i = 0; i < c_Players; i++)
        {
            string title = $"Player {i}";
            m_Records.Add(world.Spawn<PlayerRecord>(new PlayerRef(i), r => r.Title = title));
            Avatars.Add(world.Spawn<Avatar>(new PlayerRef(i), a => (a.Position, a.LifeMax, a.Life, a.Title) = (Spot(20), 3200, 3200, title)));
        }
        for (int i = 0; i < c_Creatures; i++)
        {
            int kind = i;
            m_Creatures.Add(world.Spawn<Creature>(before: c => (c.Position, c.LifeMax, c.Life, c.Owner, c.Level, c.Kind) = (Spot(20), 900, 900, Avatars[kind % c_Players], 3, kind)));
        }
        for (int i = 0; i < c_Pickups; i++) m_Pickups.Add(NewPickup());
        for (int i = 0; i < c_Deposits; i++) m_Deposits.Add(world.Spawn<Deposit>(before: d => (d.Position, d.Left) = (Spot(24), 50)));
    }

    public List<Avatar> Avatars { get; } = [];

    /// <summary>Whether the avatars walk by themselves; otherwise their players move them.</summary>
    public bool MovesAvatars { get; set; } = true;

    /// <summary>Whether calls are made and pickups replaced by themselves.</summary>
    public bool MakesEvents { get; set; } = true;

    public void Step()
    {
        for (int i = 0; i < c_Players; i++)
        {
            var avatar = Avatars[i];
            if (MovesAvatars) Walk(avatar, i);
            Fight(avatar, 0.8);
            if (Happens(0.5)) m_Records[i].Crystals = avatar.Crystals += m_Random.Next(1, 4);
            if (Happens(0.3) && !AddEffect(avatar)) avatar.Effects.Clear();
        }
        foreach (var c in m_Creatures) Chase(c);
        foreach (var p in m_Pickups)
            if (Happens(0.04) && !(p.Taken = !p.Taken)) p.Position = Spot(24);
        foreach (var d in m_Deposits)
            if (Happens(0.1)) d.Left = Math.Max(0, d.Left - 1);
        if (Happens(0.3))
        {
            var record = m_Records[m_Random.Next(c_Players)];
            record.Kills++;
            record.Damage += m_Random.Next(2000);
            record.Tally.Set(m_Random.Next(8), record.Kills);
            m_Records[m_Random.Next(c_Players)].Falls++;
        }
        if (MakesEvents && Happens(3)) Avatars[m_Random.Next(c_Players)].RPC_Boom(m_World.Tick, Avatars[0].Position);
        if (MakesEvents && Happens(1)) ReplacePickup();
    }

    public void ReplacePickup()
    {
        int i = m_Random.Next(c_Pickups);
        m_World.Despawn(m_Pickups[i].Network!);
        m_Pickups[i] = NewPickup();
    }

    Pickup NewPickup() => m_World.Spawn<Pickup>(before: p => (p.Position, p.Kind) = (Spot(24), m_Random.Next(4)));

    bool AddEffect(Avatar avatar) => avatar.Effects.Count < avatar.Effects.Capacity && avatar.Effects.Add(m_Random.Next(20));

    void Walk(Avatar avatar, int i)
    {
        if (m_World.Tick >= avatar.NextTurn)
        {
            avatar.NextTurn = m_World.Tick + m_Random.Next(m_Rate / 4, m_Rate * 3 / 2);
            var (sin, cos) = Math.SinCos(m_Random.NextDouble() * Math.Tau);
            var here = avatar.Position;
            m_Sticks[i] = here.Length() > 18 ? -new Vector2(here.X, here.Z) / here.Length() : new((float)cos, (float)sin);
        }
        // A thumb is never quite still.
        if (Happens(6)) m_Sticks[i] += new Vector2((float)m_Random.NextDouble() - 0.5f, (float)m_Random.NextDouble() - 0.5f) * 0.2f;
        var stick = m_Sticks[i].Length() > 1 ? Vector2.Normalize(m_Sticks[i]) : m_Sticks[i];
        Move(avatar, new Vector3(stick.X, 0, stick.Y) * 5, 40);
        avatar.Velocity = avatar.Speed;
    }

    void Chase(Creature c)
    {
        if (m_World.Tick >= c.NextTurn)
        {
            c.NextTurn = m_World.Tick + m_Random.Next(m_Rate / 2, m_Rate * 2);
            c.Target = (m_Random.Next(3) == 0 ? (Fighter)c.Owner! : m_Creatures[m_Random.Next(c_Creatures)]).Network;
            c.Goal = Spot(3);
        }
        var way = c.Target!.Get<Fighter>()!.Position + c.Goal - c.Position;
        float length = way.Length();
        Move(c, length < 0.3f ? Vector3.Zero : way / length * Math.Min(4.2f, length * 3), 25);
        Fight(c, 0.7);
    }

    void Move(Fighter f, Vector3 wanted, float acceleration)
    {
        var change = wanted - f.Speed;
        float most = acceleration * m_Tick;
        if (change.Length() > most) change *= most / change.Length();
        f.Speed += change;
        var to = f.Position + f.Speed * m_Tick;
        if (to.Length() > 25)
        {
            to *= 25 / to.Length();
            f.Goal = Spot(15);
        }
        f.Position = to;
        if (f.Speed.Length() <= 0.2f) return;
        float turn = MathF.IEEERemainder(MathF.Atan2(f.Speed.X, f.Speed.Z) * 57.2958f - f.Heading, 360), mostTurn = 720 * m_Tick;
        f.Heading += Math.Clamp(turn, -mostTurn, mostTurn);
    }

    void Fight(Fighter f, double rate)
    {
        if (Happens(rate)) f.Life = f.Life > 120 ? f.Life - m_Random.Next(20, 120) : f.LifeMax;
        if (Happens(rate)) (f.Deed, f.DeedTick) = ((EDeed)m_Random.Next(4), m_World.Tick);
        if (Happens(0.1)) f.Shielded = !f.Shielded;
        f.Charge = f.Charge >= 100 ? 0 : f.Charge + 6 * m_Tick;
    }

    bool Happens(double timesASecond) => m_Random.NextDouble() < timesASecond * m_Tick;

    Vector3 Spot(float radius)
    {
        var (sin, cos) = Math.SinCos(m_Random.NextDouble() * Math.Tau);
        double distance = Math.Sqrt(m_Random.NextDouble()) * radius;
        return new((float)(cos * distance), 0, (float)(sin * distance));
    }
}
