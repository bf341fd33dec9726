using System.Numerics;

namespace PawBrawl.Services.Input.SixAxis;

/// <summary>
/// Reads its object's movement as a pad in its place would feel it. Acceleration is in g, turning in turns a second. Waits for
/// its first user.
/// </summary>
public sealed class VirtualSixAxis : TQBehaviour
{
    const float c_MetersPerSecondToGs = .10197162f, c_MaxAcceleration = 7, c_ShortestStep = .001f;

    static readonly Vector3 s_Gravity = new(0, -9.80665f, 0), s_ToPad = new(-1, 1, 1);

    [Setting] EHandleType m_HandleType;

    Vector3 m_PreviousPosition, m_PreviousVelocity;
    Quaternion m_PreviousRotation = Quaternion.Identity;

    public EHandleType HandleType => m_HandleType;
    public EUpdate UpdateTime { get; set; } = EUpdate.LateUpdate;

    /// <summary>Half of the last one is carried on, so a steady pace reads twice as fast.</summary>
    [NotSetting] public Vector3 Velocity { get; set; }
    [NotSetting] public Vector3 Acceleration { get; set; }
    [NotSetting] public Vector3 AngularVelocity { get; set; }
    [NotSetting] public Quaternion Rotation { get; set; } = Quaternion.Identity;

    public SixAxisDataPoint GetSixAxisDataPoint() => new(Acceleration, AngularVelocity, Rotation, (float)World.Time);

    protected override void OnStart()
    {
        base.OnStart();
        (m_PreviousPosition, m_PreviousRotation) = (Object.Position, Object.Rotation);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (UpdateTime == EUpdate.Update) UpdateSixAxis(World.Clock.Delta);
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        if (UpdateTime == EUpdate.LateUpdate) UpdateSixAxis(World.Clock.Delta);
    }

    protected override void OnFixedUpdate()
    {
        base.OnFixedUpdate();
        if (UpdateTime == EUpdate.FixedUpdate) UpdateSixAxis((float)World.Clock.FixedStep);
    }

    void UpdateSixAxis(float dt)
    {
        if (dt < c_ShortestStep) return;
        Velocity = (Object.Position - m_PreviousPosition) / dt + .5f * m_PreviousVelocity;
        var felt = Object.ToLocal(Object.Position + (Velocity - m_PreviousVelocity) / dt + s_Gravity);
        Acceleration = Vector3.Clamp(felt * s_ToPad * c_MetersPerSecondToGs, new(-c_MaxAcceleration), new(c_MaxAcceleration));
        Rotation = Object.Rotation;
        AngularVelocity = GetAngularVelocity(m_PreviousRotation, Rotation, dt) / MathF.Tau;
        (m_PreviousPosition, m_PreviousRotation, m_PreviousVelocity) = (Object.Position, Rotation, Velocity);
    }

    /// <summary>Radians a second around each axis, the shorter way.</summary>
    static Vector3 GetAngularVelocity(Quaternion prevRotation, Quaternion rotation, float dt)
    {
        var q = rotation * Quaternion.Inverse(prevRotation);
        if (MathF.Abs(q.W) >= 1) return Vector3.Zero;
        float angle = MathF.Acos(MathF.Abs(q.W));
        return new Vector3(q.X, q.Y, q.Z) * (angle * (q.W < 0 ? -2 : 2) / (MathF.Sin(angle) * dt));
    }
}
