using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;
using JitterBody = Jitter2.Dynamics.RigidBody;

namespace PawBrawl.Engine.Physics;

/// <summary>
/// The body of someone who walks. Its object stands at the feet; the lower end of its capsule hangs above them, so that it
/// takes steps, never slides and never hitches on edges; triggers and questions meet all of it. Whoever steers it writes the velocity in every step; near the
/// ground only the sideways part counts and the body finds its own height. An upward speed above
/// <see cref="c_Launch"/> lifts it off.
/// </summary>
public sealed class CharacterBody : RigidBody
{
    /// <summary>Units a second.</summary>
    public const float c_Launch = 2;

    const float c_Gap = 0.35f, c_Probe = 0.2f, c_NoGroundAfterLaunch = 0.1f;
    const float c_FastestCorrection = 9, c_Tolerance = 0.01f, c_FlatNormal = 0.99f;

    float m_Radius, m_Height, m_Bottom, m_SteepestNormal = NormalOf(50), m_SteepestSlope = 50, m_InTheAir;

    /// <summary>What it takes in passing.</summary>
    public float StepHeight { get; set; } = 0.3f;

    /// <summary>Degrees. What is steeper is a wall.</summary>
    public float SteepestSlope
    {
        get => m_SteepestSlope;
        set => (m_SteepestSlope, m_SteepestNormal) = (value, NormalOf(value));
    }

    /// <summary>Off while it swims, flies or is carried: then all of its velocity counts, and only gravity changes it.</summary>
    public bool Walks { get; set; } = true;

    public bool IsGrounded { get; private set; }

    /// <summary>Points out of the ground; straight up in the air.</summary>
    public Vector3 GroundNormal { get; private set; } = Vector3.UnitY;

    /// <summary>What carries it.</summary>
    public Collider? Ground { get; private set; }

    internal override bool IsUpright => true;

    /// <summary>
    /// Lifts it until its feet are so far below a surface; to be called in every step in which it swims, with
    /// <see cref="Walks"/> off. It settles without bobbing.
    /// </summary>
    public void Float(float surface, float draught)
    {
        const float c_Lift = 60, c_Calm = 12;
        float depth = surface - draught - Object.Position.Y, weight = UsesGravity ? -Physics.Gravity.Y : 0;
        if (depth > 0) AddVelocity(new Vector3(0, (weight + depth * c_Lift - Velocity.Y * c_Calm) * (float)World.Clock.FixedStep, 0));
    }

    private protected override Vector3 Offset => Carried is CapsuleCollider capsule
        ? new Vector3(capsule.Center.X, 0, capsule.Center.Z) * Object.Scale + new Vector3(0, m_Bottom + m_Height / 2, 0)
        : base.Offset;

    private protected override void AddShapes(Collider collider, JitterBody body)
    {
        if (collider is not CapsuleCollider capsule)
        {
            base.AddShapes(collider, body);
            return;
        }
        var (radius, height) = capsule.Measures(Object.Scale);
        float top = capsule.Offset.Y + Math.Max(height / 2, radius);
        m_Radius = radius;
        m_Height = Math.Max(2 * radius, top - c_Gap);
        m_Bottom = top - m_Height;
        body.AddShape(new CapsuleShape(radius, m_Height - 2 * radius), MassInertiaUpdateMode.Preserve);
        var middle = new JVector(0, capsule.Offset.Y - m_Bottom - m_Height / 2, 0);
        body.AddShape(new WholeForm(radius, Math.Max(0, height - 2 * radius), middle), MassInertiaUpdateMode.Preserve);
    }

    internal override void BeforeStep(float seconds)
    {
        if (IsKinematic || Carried == null)
        {
            Stand(false, null, Vector3.UnitY);
            return;
        }
        var velocity = Velocity;
        m_InTheAir = Math.Max(0, m_InTheAir - seconds);
        if (velocity.Y > c_Launch) m_InTheAir = c_NoGroundAfterLaunch;
        if (!Walks || m_InTheAir > 0 || !FindGround(ref velocity, seconds, out float floor, out var normal, out var ground))
        {
            Stand(false, null, Vector3.UnitY);
            if (UsesGravity) velocity += Physics.Gravity * seconds;
        }
        else
        {
            float rise = floor - Object.Position.Y;
            float correction = IsGrounded ? Math.Clamp(rise * 0.4f / seconds, -c_FastestCorrection, c_FastestCorrection) : rise / seconds;
            velocity.Y = correction - (normal.X * velocity.X + normal.Z * velocity.Z) / normal.Y;
            Stand(true, ground, normal);
        }
        Jitter!.Velocity = velocity.ToJitter();
    }

    internal override void AfterStep()
    {
        base.AfterStep();
        // The height it found for itself is no speed that anyone gave it.
        if (IsGrounded && Jitter!.IsActive) Jitter.Velocity = Jitter.Velocity with { Y = 0 };
    }

    void Stand(bool grounded, Collider? ground, Vector3 normal) => (IsGrounded, Ground, GroundNormal) = (grounded, ground, normal);

    /// <summary>Looks below the capsule for something to stand on; at what is too steep the velocity is turned along it.</summary>
    bool FindGround(ref Vector3 velocity, float seconds, out float floor, out Vector3 normal, out Collider? ground)
    {
        var feet = Object.Position;
        float fall = Math.Max(0, -velocity.Y) * seconds, drop = IsGrounded ? StepHeight : Math.Max(0.02f, fall);
        var from = Jitter!.Position.ToVector() with { Y = feet.Y + m_Bottom + m_Radius };
        float reach = m_Bottom + m_Radius + drop;
        uint mask = World.Layers.TouchedBy(Object.Layer);

        bool found = Physics.Probe(this, from, c_Probe, reach - c_Probe, mask, out var hit);
        floor = from.Y - hit.Distance - c_Probe;
        (normal, ground) = (hit.Normal, hit.Collider);
        bool isLow = hit.Point.Y - feet.Y <= StepHeight + c_Tolerance + fall;
        if (found && normal.Y < c_FlatNormal && !(isLow && normal.Y >= m_SteepestNormal)) // an edge, or too steep
        {
            var side = Vector3.Normalize(new Vector3(normal.X, 0, normal.Z));
            if (isLow && Physics.Probe(this, hit.Point - side * 0.03f + Vector3.UnitY * 0.1f, 0, 0.2f, mask, out var top) && top.Normal.Y >= m_SteepestNormal)
                normal = Vector3.UnitY; // the edge of a step
            else
            {
                velocity -= side * Math.Min(0, Vector3.Dot(velocity, side));
                found = Physics.Probe(this, from, 0, reach, mask, out var under) && under.Normal.Y >= m_SteepestNormal;
                (floor, normal, ground) = (under.Point.Y, under.Normal, under.Collider);
            }
        }
        return found && (IsGrounded || velocity.Y <= c_Tolerance);
    }

    static float NormalOf(float degrees) => MathF.Cos(degrees * Angles.ToRadians);
}
