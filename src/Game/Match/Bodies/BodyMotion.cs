using System.Numerics;

namespace PawBrawl.Match.Bodies;

/// <summary>
/// The visible part of a character. It moves evenly between two steps of the body above it, turns with some weight, leans
/// into its way, and takes corrections so softly that nobody sees them.
/// </summary>
[UpdateOrder(c_BeforeAnimators)]
public sealed class BodyMotion : Component
{
    const int c_BeforeAnimators = 900;

    /// <summary>Rates a second: how quickly a gap closes.</summary>
    const float c_Turns = 22, c_Settles = 18, c_Leans = 10;
    const float c_Jump = 0.25f, c_TooFarToHide = 3, c_LeanAngle = 1.1f, c_MostLean = 12;

    Vector3 m_From, m_LastStep, m_Offset, m_Seen, m_Velocity, m_Lean;
    Quaternion m_Turn = Quaternion.Identity;

    /// <summary>Off where the body is moved each frame already, as on programs that only watch it.</summary>
    [NotSetting] public bool FollowsSteps { get; set; } = true;

    SceneObject Body => Object.Parent!;

    protected override void OnStart()
    {
        m_From = m_LastStep = m_Seen = Body.Position;
        m_Turn = Body.Rotation;
    }

    /// <summary>The place before this step; a jump since the last one was no walk.</summary>
    protected override void OnFixedUpdate()
    {
        m_LastStep = m_From;
        m_From = Body.Position;
    }

    protected override void OnUpdate()
    {
        float seconds = World.Clock.Delta;
        if (seconds <= 0) return;
        var to = Body.Position;
        var way = to - m_From;
        if (way.Length() > c_Jump && FollowsSteps)
        {
            m_Offset = way.Length() < c_TooFarToHide ? m_Seen - to : Vector3.Zero;
            m_From = to;
        }
        m_Offset *= MathF.Exp(-c_Settles * seconds);
        var seen = (FollowsSteps ? Vector3.Lerp(m_From, to, World.Clock.StepFraction) : to) + m_Offset;
        var velocity = (seen - m_Seen) / seconds;
        m_Seen = seen;
        Lean(velocity, seconds);
        m_Turn = Quaternion.Slerp(m_Turn, Body.Rotation, 1 - MathF.Exp(-c_Turns * seconds));
        Object.Place(seen, Quaternion.Normalize(Quaternion.CreateFromYawPitchRoll(0, m_Lean.Z, -m_Lean.X) * m_Turn));
    }

    /// <summary>Forward when it speeds up, back when it brakes, and into turns.</summary>
    void Lean(Vector3 velocity, float seconds)
    {
        m_Velocity += (velocity - m_Velocity) * (1 - MathF.Exp(-c_Leans * seconds));
        var pull = (velocity - m_Velocity).NoY() * c_LeanAngle;
        if (pull.Length() > c_MostLean) pull = Vector3.Normalize(pull) * c_MostLean;
        m_Lean += (pull * Angles.ToRadians - m_Lean) * (1 - MathF.Exp(-c_Settles * seconds));
    }
}
