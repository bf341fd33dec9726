using System.Numerics;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Bodies;

/// <summary>
/// The small push of a blow, on top of how its owner walks. It comes on every program that moves the unit, so that they
/// stay together.
/// </summary>
public sealed class Recoil : TQObject
{
    /// <summary>Share of the push that is left after each step.</summary>
    const float c_Keeps = 0.78f, c_Least = 0.2f;

    Vector3 m_Push;

    [NotSetting] public Navigator Navigator { get; set; } = null!;

    /// <param name="distance">Units until it has run out.</param>
    public void Push(Vector3 direction, float distance) => m_Push = direction.NoY().NormalizedSafe() * (distance * (1 - c_Keeps) / (float)World.Clock.FixedStep);

    public override void FixedUpdate()
    {
        base.FixedUpdate();
        if (m_Push == Vector3.Zero) return;
        Navigator.RigidBody.AddVelocity(m_Push);
        m_Push *= c_Keeps;
        if (m_Push.Length() < c_Least) m_Push = Vector3.Zero;
    }
}
