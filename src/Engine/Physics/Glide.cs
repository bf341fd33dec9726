using System.Numerics;

namespace PawBrawl.Engine.Physics;

/// <summary>
/// For the visible part below a body. Physics moves the body in steps; this part glides from one to the next, so that it
/// runs evenly at every frame rate. Within a step it stands exactly where the body has it.
/// </summary>
[UpdateOrder(-1000)]
public sealed class Glide : Component
{
    /// <summary>A longer way in one step is a leap, not a movement.</summary>
    const float c_Longest = 2;

    Vector3 m_Place, m_Before;
    Quaternion m_Turn, m_BeforeTurn;

    protected override void OnStart()
    {
        (m_Place, m_Turn) = (Object.LocalPosition, Object.LocalRotation);
        Remember();
    }

    protected override void OnFixedUpdate()
    {
        (Object.LocalPosition, Object.LocalRotation) = (m_Place, m_Turn);
        Remember();
    }

    protected override void OnLateUpdate()
    {
        var body = Object.Parent;
        if (body == null) return;
        var (now, turn) = (body.Position, body.Rotation);
        if (Vector3.DistanceSquared(m_Before, now) > c_Longest * c_Longest) Remember();
        float share = World.Clock.StepFraction;
        turn = Quaternion.Slerp(m_BeforeTurn, turn, share);
        Object.Place(Vector3.Lerp(m_Before, now, share) + Vector3.Transform(m_Place * body.Scale, turn), turn * m_Turn);
    }

    void Remember()
    {
        var body = Object.Parent;
        if (body != null) (m_Before, m_BeforeTurn) = (body.Position, body.Rotation);
    }
}
