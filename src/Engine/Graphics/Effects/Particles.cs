using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Engine.Graphics.Effects;

public enum EArea
{
    /// <summary>From one point, in all directions of the cone.</summary>
    Point,

    /// <summary>Anywhere in a ball, away from its middle.</summary>
    Ball,

    /// <summary>On a circle on the ground, outwards.</summary>
    Ring,

    /// <summary>Anywhere in a circle on the ground, along the direction.</summary>
    Disc,
}

/// <summary>
/// Many small quads with a life of their own. Their flight is a formula of their age, so nothing is stepped and nothing
/// runs where nobody looks.
/// </summary>
public sealed class Particles : EffectRenderer
{
    const int c_Most = 400;

    record struct Particle(float Born, uint Seed, Vector3 Origin);

    Particle[] m_Particles = [];
    int m_Next;
    float m_Emitted;

    public EShape Shape { get; set; }

    /// <summary>All at once at the beginning.</summary>
    public int Count { get; set; }

    /// <summary>A second, for <see cref="Duration"/> seconds.</summary>
    public float Rate { get; set; }

    /// <summary>0 goes on as long as the object is there.</summary>
    public float Duration { get; set; }

    /// <summary>Shortest and longest, in seconds.</summary>
    public Vector2 Life { get; set; } = new(0.4f, 0.7f);

    public Vector2 Speed { get; set; } = new(1, 2);
    public Vector2 Radius { get; set; } = new(0.1f, 0.2f);

    /// <summary>Times the radius, over the life.</summary>
    public Curve Growth { get; set; } = Curve.Line(1, 0);

    public Gradient Colors { get; set; }

    /// <summary>One of these tones for each, times <see cref="Colors"/>.</summary>
    public Color[] Tones { get; set; } = [];

    public EArea Area { get; set; }
    public float Wide { get; set; } = 0.3f;
    public Vector3 Offset { get; set; }
    public Vector3 Direction { get; set; } = Vector3.UnitY;

    /// <summary>Half the opening of the cone, in degrees; 180 goes everywhere.</summary>
    public float Spread { get; set; } = 30;

    /// <summary>Units a second in each second; below 0 they rise.</summary>
    public float Gravity { get; set; }

    /// <summary>Share of the speed lost in a second, roughly.</summary>
    public float Drag { get; set; }

    /// <summary>Degrees a second around the upright axis of the object.</summary>
    public float Orbit { get; set; }

    /// <summary>Degrees a second, either way.</summary>
    public float Spin { get; set; }

    /// <summary>Longer along the flight: 0 stays round.</summary>
    public float Stretch { get; set; }

    /// <summary>Lie on the ground instead of facing the viewer.</summary>
    public bool Flat { get; set; }

    /// <summary>Stay where they were born when the object moves.</summary>
    public bool Loose { get; set; } = true;

    /// <summary>Units from the viewer up to which they get smaller the closer they are, so that none covers the picture; 0 lets them.</summary>
    public float KeepsOff { get; set; }

    public override bool IsOnGround => Flat;

    protected override float Reach => Wide + Speed.Y * Life.Y * 0.7f + Radius.Y + Offset.Length();

    /// <summary>Ends the emission; what flies lives on.</summary>
    public void Stop() => Duration = MathF.Max(Age, 0.001f);

    public override void Restart()
    {
        base.Restart();
        (m_Next, m_Emitted) = (0, 0);
        Array.Clear(m_Particles);
    }

    public override void Draw(EffectCanvas canvas)
    {
        float age = Age;
        if (age < 0) return;
        Emit(age);
        var world = Object.Position;
        foreach (ref readonly var particle in m_Particles.AsSpan(0, Math.Min(m_Next, m_Particles.Length)))
        {
            float lived = age - particle.Born;
            var random = new Dice(particle.Seed);
            float life = random.Between(Life);
            if (lived >= 0 && lived < life) Draw(canvas, random, lived, life, Loose ? particle.Origin : world);
        }
    }

    void Emit(float age)
    {
        if (m_Particles.Length == 0)
            m_Particles = new Particle[Math.Clamp(Count + (int)MathF.Ceiling(Rate * MathF.Min(Life.Y, Duration > 0 ? Duration : Life.Y)) + 1, 1, c_Most)];
        if (m_Next == 0)
            for (int i = 0; i < Count; i++) Add(0);
        if (Rate <= 0) return;
        float until = Duration > 0 ? MathF.Min(age, Duration) : age;
        // After a time out of sight only those that would still live are made up for.
        m_Emitted = MathF.Max(m_Emitted, until - Life.Y);
        for (; m_Emitted < until; m_Emitted += 1 / Rate) Add(m_Emitted);
    }

    void Add(float born)
    {
        m_Particles[m_Next % m_Particles.Length] = new(born, (uint)(m_Next * 2654435761u) ^ (uint)GetHashCode(), Object.Position);
        m_Next++;
    }

    void Draw(EffectCanvas canvas, Dice random, float lived, float life, Vector3 origin)
    {
        float share = lived / life, speed = random.Between(Speed) * Scale;
        var (from, direction) = Start(ref random);
        var rotation = Object.Rotation;
        var flight = Vector3.Transform(direction, rotation) * speed;
        float gone = Drag > 0 ? (1 - MathF.Exp(-Drag * lived)) / Drag : lived;
        var place = Vector3.Transform((from + Offset) * Scale, rotation) + flight * gone;
        if (Orbit != 0) place = Vector3.Transform(place, Quaternion.CreateFromAxisAngle(Vector3.UnitY, Orbit * lived * Angles.ToRadians));
        place.Y -= Gravity * Scale * lived * lived / 2;
        float radius = random.Between(Radius) * Scale * (Growth.IsEmpty ? 1 : Growth.At(share));
        if (KeepsOff > 0) radius *= MathF.Min(1, Vector3.DistanceSquared(canvas.Eye, origin + place) / (KeepsOff * KeepsOff));
        if (radius <= 0) return;

        var color = Colors.At(share) * Look.Team;
        if (Tones.Length > 0) color *= Tones[random.Next(Tones.Length)];
        float roll = random.Between(0, MathF.Tau) * (Spin != 0 || Shape is EShape.Smoke or EShape.Leaf ? 1 : 0) + random.Between(-1, 1) * Spin * lived * Angles.ToRadians;
        if (Flat) canvas.Flat(Shape, origin + place, radius, color, roll, share);
        else if (Stretch > 0)
        {
            var moving = flight * MathF.Exp(-Drag * lived) - new Vector3(0, Gravity * Scale * lived, 0);
            float pace = moving.Length();
            canvas.Streak(Shape, origin + place, radius, color, pace > 1e-4f ? moving / pace * (radius + pace * Stretch) : Vector3.UnitY * radius, share);
        }
        else canvas.Card(Shape, origin + place, radius, color, roll, share);
    }

    (Vector3 From, Vector3 Direction) Start(ref Dice random)
    {
        float angle = random.Between(0, MathF.Tau);
        var (sin, cos) = MathF.SinCos(angle);
        var outwards = new Vector3(cos, 0, sin);
        switch (Area)
        {
            case EArea.Ball:
                var any = random.Direction();
                return (any * (Wide * MathF.Cbrt(random.Next())), Vector3.Normalize(any + Direction * 0.001f));
            case EArea.Ring: return (outwards * Wide, Cone(ref random, Vector3.Normalize(outwards + Direction)));
            case EArea.Disc: return (outwards * (Wide * MathF.Sqrt(random.Next())), Cone(ref random, Direction));
            default: return (Vector3.Zero, Cone(ref random, Direction));
        }
    }

    Vector3 Cone(ref Dice random, Vector3 axis)
    {
        if (Spread <= 0) return Vector3.Normalize(axis);
        if (Spread >= 180) return random.Direction();
        return Vector3.Normalize(Vector3.Normalize(axis) + random.Direction() * (MathF.Tan(MathF.Min(Spread, 80) * Angles.ToRadians) * MathF.Sqrt(random.Next())));
    }
}
