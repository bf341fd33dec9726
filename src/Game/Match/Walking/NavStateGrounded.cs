using System.Numerics;

namespace PawBrawl.Match.Walking;

/// <summary>Walks, climbs what is too high for a step, falls where the ground ends, and jumps over gaps by itself.</summary>
public sealed class NavStateGrounded(Navigator navigator) : NavState(ENavState.Grounded, navigator)
{
    const float c_Stands = 0.1f, c_JumpsFrom = 2, c_NoGroundAfterStep = 0.1f, c_Glue = 5;
    const float c_SmallestStep = 0.1f, c_WalkableNormal = 0.8f, c_AnyHeight = 30, c_FeelEvery = 0.25f;

    float m_IgnoreGroundFixTime, m_CumulGravity;
    bool m_StepingUp;

    public bool IsGrounded => m_Navigator.Grounded && !m_StepingUp;

    public override void Update()
    {
        base.Update();
        if (m_StepingUp) m_IgnoreGroundFixTime = Math.Max(0, m_IgnoreGroundFixTime - DeltaTime);
        if (IsInDeepWater())
        {
            m_Navigator.NavStateMachine.ChangeState(ENavState.Swiming);
            return;
        }
        var move = Accelerate(m_Navigator.MaxSpeed);
        if (m_Navigator.MoveOff) move = Vector3.Zero;
        if (StandsStill(move)) return;
        CheckStepUp(move);
        if (m_Navigator.NavConf.JumpingEnable && move.Length() >= c_JumpsFrom && IsGrounded && AutoJumpDetector.Detect(m_Navigator)) return;
        DetectGround();
        move = ApplySlopeToMove(move);
        if (!IsGrounded) move.Y = m_CumulGravity += m_Navigator.NavConf.Gravity * DeltaTime;
        else m_CumulGravity = 0;
        Body.Velocity = move;
    }

    bool StandsStill(Vector3 move)
    {
        m_Navigator.IsKinematic = move.Length() < c_Stands && IsGrounded;
        if (!m_Navigator.IsKinematic) return false;
        Body.Velocity = Vector3.Zero;
        m_Navigator.CurrentSpeed = 0;
        DetectGround(); // what carried it may be gone
        return true;
    }

    void DetectGround()
    {
        if (m_IgnoreGroundFixTime > float.Epsilon) return;
        m_Navigator.Grounded = m_Navigator.TouchesGround();
        if (m_Navigator.Grounded) m_StepingUp = false;
    }

    /// <summary>Steep ways cost speed; downhill it is held to the ground.</summary>
    Vector3 ApplySlopeToMove(Vector3 move)
    {
        float rise = GetDestGroundY() - Position.Y;
        move.Y += rise;
        move *= Math.Max(0, 1 - Math.Abs(move.NormalizedSafe().Y));
        if (rise < 0 && GlueTheGround()) move.Y -= c_Glue;
        return move;
    }

    /// <summary>The highest ground where it will be in the next step.</summary>
    float GetDestGroundY()
    {
        if (!IsGrounded) return Position.Y;
        var forward = m_Navigator.Forward;
        float angle = MathF.Atan2(forward.Z, forward.X), highest = float.MinValue, reach = m_Navigator.CurrentSpeed * DeltaTime;
        for (int k = -1; k <= 1; k++)
        {
            var (sin, cos) = MathF.SinCos(angle + k * 0.15f * MathF.PI);
            if (Cast.Down(Position.Up(2) + new Vector3(cos, 0, sin) * reach, 5, AWMask.Ground, out var hit)) highest = Math.Max(highest, hit.Point.Y);
        }
        return highest > float.MinValue ? highest : Position.Y;
    }

    bool GlueTheGround() => IsGrounded && Cast.Down(Position, 0.3f, AWMask.Anything);

    /// <summary>Hops onto a ledge in front that the body cannot take in passing.</summary>
    void CheckStepUp(Vector3 move)
    {
        if (move.Length() < c_Stands || !IsGrounded || Cast.Ray(Position.Up(0.4f), m_Navigator.Forward, 2, AWMask.NotReachable, out _)) return;
        float reach = m_Navigator.ReachAllHigh && m_Navigator.NavConf.ReachAllHigh ? c_AnyHeight : m_Navigator.NavConf.MaxJumpHeight;
        if (!Cast.Down((Position + m_Navigator.Forward).Up(reach), reach, AWMask.JumpEnd, out var hit)) return;
        float rise = reach - hit.Distance;
        if (rise < c_SmallestStep || Math.Abs(hit.Normal.Y) < c_WalkableNormal || hit.Point.Y < Position.Y || IsEasyWay(reach)) return;
        m_IgnoreGroundFixTime = c_NoGroundAfterStep;
        m_StepingUp = true;
        m_CumulGravity = MathF.Sqrt(Math.Abs(m_Navigator.NavConf.Gravity) * 2 * rise);
    }

    /// <summary>Slopes and low steps are walked, not jumped.</summary>
    bool IsEasyWay(float reach)
    {
        if (m_Navigator.Walker is not { } walker) return false;
        float last = Position.Y;
        for (float ahead = c_FeelEvery; ahead <= 1; ahead += c_FeelEvery)
        {
            if (!Cast.Down((Position + m_Navigator.Forward * ahead).Up(reach), reach + 1, AWMask.JumpEnd, out var hit)) continue;
            if (hit.Point.Y - last > walker.StepHeight + 0.02f) return false;
            last = hit.Point.Y;
        }
        return true;
    }
}
