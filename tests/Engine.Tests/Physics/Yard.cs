/*
 * Gives physics tests a fresh game, short ways to place colliders and bodies, and a way to run
 * frames. A test class derives from Yard, builds its scene with the helpers, calls Steps and
 * compares results with Near. Feeler, added to an object, keeps its trigger and contact events as
 * text in the order they came.
 */
using System.Numerics;
using PawBrawl.Engine.Physics;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests.Physics;

/// <summary>A place to try physics in: an empty game and short ways to put things into it.</summary>
public abstract class Yard : IDisposable
{
    protected const uint c_All = uint.MaxValue;

    protected TestGame Game { get; } = new();
    /// <summary>
    /// Initializers run in written order, so the game exists before Current is read. Those of a
    /// derived class run even earlier, which is why scene objects belong in its constructor's body.
    /// </summary>
    protected PhysicsWorld Physics { get; } = PhysicsWorld.Current;

    public void Dispose() => Game.Dispose();

    protected static BoxCollider Box(Vector3 center, Vector3 size, float slope = 0) =>
        new SceneObject("Box") { Position = center, LocalAngles = new(0, 0, slope) }.Add<BoxCollider>(b => b.Size = size);

    protected static BoxCollider Floor() => Box(new(0, -0.5f, 0), new(200, 1, 200));

    /// <summary>A slab whose upper side goes through the origin and rises towards +x.</summary>
    protected static BoxCollider Slope(float degrees)
    {
        var turn = Angles.ToRotation(0, 0, degrees);
        // The centre lies half a thickness below the origin along the turned axis, at 30 degrees
        // at about (0.25, -0.43, 0), which puts the upper side through the origin.
        return Box(Vector3.Transform(new Vector3(0, -0.5f, 0), turn), new(100, 1, 100), degrees);
    }

    protected static RigidBody Ball(Vector3 at, float radius = 0.5f)
    {
        var ball = new SceneObject("Ball") { Position = at };
        ball.Add<SphereCollider>(s => s.Radius = radius);
        return ball.Add<RigidBody>();
    }

    protected static CharacterBody Walker(Vector3 feet)
    {
        var walker = new SceneObject("Walker") { Position = feet };
        // A centre at half the height puts the capsule's lowest point at the object's position, so
        // that position is the feet.
        walker.Add<CapsuleCollider>(c => (c.Radius, c.Height, c.Center) = (0.5f, 1.6f, new(0, 0.8f, 0)));
        return walker.Add<CharacterBody>();
    }

    protected static SphereCollider Trigger(Vector3 at, float radius) =>
        new SceneObject("Trigger") { Position = at }.Add<SphereCollider>(s => (s.Radius, s.IsTrigger) = (radius, true));

    /// <summary>Steps with something done before each, such as steering.</summary>
    protected void Steps(int count, Action? before = null)
    {
        for (int i = 0; i < count; i++)
        {
            // Runs ahead of the frame, so what it reads is the result of the frame before.
            before?.Invoke();
            Game.Frames();
        }
    }

    protected static void Near(float expected, float actual, float tolerance = 0.02f) =>
        Assert.True(Math.Abs(expected - actual) <= tolerance, $"{expected} expected, was {actual}");
}

/// <summary>Writes down what it touches.</summary>
public sealed class Feeler : Component
{
    public List<string> Felt { get; } = [];

    protected override void OnTriggerEnter(Collider other) => Felt.Add($"+{other.Name}");
    protected override void OnTriggerExit(Collider other) => Felt.Add($"-{other.Name}");
    protected override void OnContactEnter(Collider other) => Felt.Add($"hit {other.Name}");
    protected override void OnContactExit(Collider other) => Felt.Add($"left {other.Name}");
}
