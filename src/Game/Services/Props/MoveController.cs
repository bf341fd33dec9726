using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Physics;

namespace PawBrawl.Services.Props;

/// <summary>Walks, runs and jumps by stick or keys, to try a place out on foot. Waits for its first user.</summary>
public sealed class MoveController : Component
{
    const float c_PressedToGround = -2;

    CharacterBody? m_Body;
    float m_Rising;

    public float MovementSpeed { get; set; }
    public float JumpSpeed { get; set; }

    /// <summary>Added to the speed while running.</summary>
    public float RunMultiplier { get; set; }

    public float Gravity { get; set; } = -9.81f;

    protected override void OnCreate()
    {
        m_Body = Get<CharacterBody>();
        if (m_Body != null) m_Body.UsesGravity = false;
    }

    protected override void OnFixedUpdate()
    {
        if (m_Body == null) return;
        var input = World.Get<InputDevices>();
        if (m_Body.IsGrounded && m_Rising < 0) m_Rising = c_PressedToGround;
        m_Rising += Gravity * World.Clock.Delta;
        if (m_Body.IsGrounded && input.IsHeld(EKey.Space)) m_Rising = MathF.Sqrt(JumpSpeed * -2 * Gravity);

        var way = Object.Right * input.LeftStick.X + Object.Forward * input.LeftStick.Y;
        var speed = MovementSpeed + (input.IsHeld(EKey.LeftShift) ? RunMultiplier : 0);
        m_Body.Velocity = way * speed + Vector3.UnitY * m_Rising;
    }
}
