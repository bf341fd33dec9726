/*
 * Leads a character round its stops in a loop by steering its CharacterBody. Each fixed step first
 * settles whether it swims, then picks the corner to head for, sets velocity and facing, and
 * checks progress. Paths are only asked for here: WalkableArea fills in the shared GroundPath
 * later, and until it is found the character stands still.
 */
using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Physics;

/// <summary>Walks and swims from stop to stop over the scene's <see cref="WalkableArea"/>, for ever. It gives places life where no rules are played.</summary>
[Requires(typeof(CharacterBody))]
public sealed class Wayfarer : Component
{
    const float c_Arrived = 0.4f, c_Patience = 1, c_TurnSpeed = 8;

    readonly GroundPath m_Path = new();
    CharacterBody m_Body = null!;
    Animator? m_Animator;
    Vector3 m_Direction = Vector3.UnitZ;
    int m_Stop, m_Corner;
    float m_Nearest, m_Waited;

    public Vector3[] Stops { get; set; } = [];
    public float Speed { get; set; } = 3;
    public float SwimSpeed { get; set; } = 1.8f;

    public bool IsSwimming { get; private set; }

    protected override void OnStart()
    {
        m_Body = Get<CharacterBody>()!;
        m_Animator = Object.GetBelow<Animator>();
        if (Stops.Length > 0) Search();
    }

    protected override void OnFixedUpdate()
    {
        Swim();
        if (Stops.Length == 0) return;
        // A stop that can't be reached is passed over for the next.
        if (m_Path.State == EPathState.Failed) NextStop();
        var way = Way();
        if (way.Length() < c_Arrived && m_Path.State == EPathState.Found)
        {
            m_Nearest = float.MaxValue;
            if (++m_Corner >= m_Path.Corners.Count) NextStop();
            way = Way();
        }
        Go(way);
        WatchProgress(way.Length());
    }

    /// <summary>
    /// Height is left out, so a corner counts as reached by level distance alone.
    /// </summary>
    Vector3 Way() => m_Path.State == EPathState.Found ? (m_Path.Corners[m_Corner] - Object.Position) with { Y = 0 } : Vector3.Zero;

    void NextStop()
    {
        m_Stop = (m_Stop + 1) % Stops.Length;
        Search();
    }

    void Search()
    {
        m_Corner = 0;
        m_Waited = 0;
        m_Nearest = float.MaxValue;
        WalkableArea.Current.Live()?.Search(m_Path, Object.Position, Stops[m_Stop]);
    }

    void Go(Vector3 way)
    {
        float length = way.Length(), speed = length > 0 ? IsSwimming ? SwimSpeed : Speed : 0;
        if (length > 0)
        {
            // The small addition keeps the sum from being zero on an about-turn: halfway from (0,
            // 0, 1) to (0, 0, -1) is nothing, which Normalize would turn into NaN.
            m_Direction = Vector3.Normalize(Vector3.Lerp(m_Direction, way / length, c_TurnSpeed * World.Clock.Delta) + way * 1e-4f);
            Object.Rotation = Angles.Facing(m_Direction);
        }
        m_Body.Velocity = (m_Direction * speed) with { Y = m_Body.Velocity.Y };
        m_Animator.Live()?.SetNumber("Speed", speed / Speed);
        m_Animator.Live()?.SetBool("Swim", IsSwimming);
    }

    /// <summary>Looks for another way when it comes no nearer.</summary>
    void WatchProgress(float left)
    {
        // Only a gain of over 0.1 restarts the wait: after 5, 4.95 doesn't count, 4.85 does.
        if (left < m_Nearest - 0.1f) (m_Nearest, m_Waited) = (left, 0);
        else if ((m_Waited += World.Clock.Delta) > c_Patience) Search();
    }

    /// <summary>It swims where the ground lies deeper than it wants to stand in water.</summary>
    void Swim()
    {
        if (WalkableArea.Current is not { } area) return;
        var above = Object.Position + Vector3.UnitY * 5;
        // With the surface at 10 and a draught of 0.6, it swims below 9.5, provided no ground is
        // met down to 9.4.
        IsSwimming = PhysicsWorld.Current.Ray(above, -Vector3.UnitY, 9, World.Layers.Mask(area.Water), out var surface)
            && Object.Position.Y < surface.Point.Y - area.Draught + 0.1f
            && !PhysicsWorld.Current.Ray(above, -Vector3.UnitY, above.Y - surface.Point.Y + area.Draught, World.Layers.Mask(area.Ground), out _, triggers: false);
        m_Body.Walks = !IsSwimming;
        if (IsSwimming) m_Body.Float(surface.Point.Y, area.Draught);
    }
}
