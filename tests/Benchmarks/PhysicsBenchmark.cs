using System.Numerics;
using PawBrawl.Engine;
using PawBrawl.Engine.Physics;
using PawBrawl.Harness;

namespace PawBrawl.Benchmarks;

/// <summary>A full match's worth of bodies in an arena of radius 32, and the ways they look for.</summary>
public sealed class PhysicsBenchmark : Benchmark
{
    const double c_Frame = 1000.0 / 60;

    readonly Random m_Random = new(7);

    public override IEnumerable<Figure> Measure()
    {
        using var game = new TestGame();
        Arena();
        var area = new SceneObject("Area").Add<WalkableArea>(a => (a.Size, a.Obstacles) = (new(148, 40, 148), ["Wall"]));
        yield return new("walkable ground of 296 x 296 cells: made once", Time(area.Bake, 3), "ms", 200);

        for (int i = 0; i < 36; i++) Walker(Somewhere(0));
        for (int i = 0; i < 60; i++) PickUp(Somewhere(2));
        for (int i = 0; i < 40; i++) Shot(Somewhere(1));
        for (int i = 0; i < 30; i++) Zone(Somewhere(0));
        WarmUp(() => game.Frames(150));
        yield return new("physics step of a full match, share of a frame", Time(() => game.Frames(), 6000) / c_Frame * 100, "%", 2);
        yield return new("physics step of a full match: allocated", Allocated(() => game.Frames(), 600), "B", 200);

        var path = new GroundPath();
        for (int i = 0; i < 2000; i++) area.SearchNow(path, Somewhere(0), Somewhere(0));
        yield return new("a search for a way, on average", Time(() => area.SearchNow(path, Somewhere(0), Somewhere(0)), 9, 500), "ms", 0.3);
    }

    void Arena()
    {
        World.Layers.Name(7, "Wall");
        World.Layers.Name(9, "Characters");
        World.Layers.Name(10, "Detector");
        for (int other = 0; other < 32; other++) World.Layers.SetTouch(10, other, other == 10);
        for (int x = -2; x < 2; x++)
            for (int z = -2; z < 2; z++) Box(new(x * 16 + 8, -0.5f, z * 16 + 8), new(16, 1, 16), 0);
        for (int i = 0; i < 24; i++)
        {
            var turn = Angles.ToRotation(0, i * 15, 0);
            Box(Vector3.Transform(new Vector3(0, 1, 32), turn), new(9, 4, 1), 7).Object.Rotation = turn;
        }
        for (int i = 0; i < 85; i++) Box(Somewhere(0.5f), new(m_Random.Next(1, 4), m_Random.Next(1, 4), m_Random.Next(1, 4)), 7);
    }

    Vector3 Somewhere(float height) => new((m_Random.NextSingle() - 0.5f) * 44, height, (m_Random.NextSingle() - 0.5f) * 44);

    static BoxCollider Box(Vector3 center, Vector3 size, int layer) =>
        new SceneObject("Box") { Position = center, Layer = layer }.Add<BoxCollider>(b => b.Size = size);

    static void Walker(Vector3 at)
    {
        var o = new SceneObject("Walker") { Position = at, Layer = 9 };
        o.Add<CapsuleCollider>(c => (c.Radius, c.Height, c.Center) = (0.5f, 1.6f, new(0, 0.8f, 0)));
        o.Add<CharacterBody>();
        o.Add<Wanderer>();
        new SceneObject("Detector", o) { Layer = 10 }.Add<SphereCollider>(s => (s.Radius, s.IsTrigger) = (0.7f, true));
    }

    static void PickUp(Vector3 at)
    {
        var o = new SceneObject("PickUp") { Position = at };
        o.Add<SphereCollider>(s => s.Radius = 0.25f);
        o.Add<RigidBody>();
    }

    static void Shot(Vector3 at)
    {
        var o = new SceneObject("Shot") { Position = at, Layer = 10 };
        o.Add<SphereCollider>(s => (s.Radius, s.IsTrigger) = (0.3f, true));
        o.Add<RigidBody>(b => b.IsKinematic = true);
        o.Add<Flight>();
    }

    static void Zone(Vector3 at) => new SceneObject("Zone") { Position = at, Layer = 10 }.Add<SphereCollider>(s => (s.Radius, s.IsTrigger) = (2.5f, true));
}

/// <summary>Walks in a circle, as fast as an avatar.</summary>
public sealed class Wanderer : Component
{
    CharacterBody m_Body = null!;
    float m_Angle;

    protected override void OnStart()
    {
        m_Body = Get<CharacterBody>()!;
        m_Angle = Object.Position.X * 7;
    }

    protected override void OnFixedUpdate()
    {
        m_Angle += 0.02f;
        var direction = new Vector3(MathF.Sin(m_Angle), 0, MathF.Cos(m_Angle));
        Object.Rotation = Angles.Facing(direction);
        m_Body.Velocity = direction * 5;
    }
}

/// <summary>Flies to and fro and looks ahead.</summary>
public sealed class Flight : Component
{
    Vector3 m_Speed = new(0.3f, 0, 0.1f);

    protected override void OnFixedUpdate()
    {
        if (Math.Abs(Object.Position.X) > 30) m_Speed = -m_Speed;
        PhysicsWorld.Current.Ray(Object.Position, m_Speed, m_Speed.Length(), 1 << 7, out _);
        Object.Position += m_Speed;
    }
}
