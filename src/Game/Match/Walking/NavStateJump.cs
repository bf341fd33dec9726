namespace PawBrawl.Match.Walking;

/// <summary>In the air after a jump. It can be steered, also when rooted.</summary>
public sealed class NavStateJump(Navigator navigator) : NavState(ENavState.Jump, navigator)
{
    const float c_NoLanding = 0.2f, c_AsHighAsItCan = -1;

    float m_IgnoreGroundFixTime, m_CumulGravity;

    /// <summary>Height of the jump that is entered next; negative for as high as it can.</summary>
    public float NextJumpHigh { private get; set; } = c_AsHighAsItCan;
    public bool IsJumping { get; set; }

    public override void Enter()
    {
        base.Enter();
        float high = NextJumpHigh;
        NextJumpHigh = c_AsHighAsItCan;
        Body.IsKinematic = false;
        IsJumping = true;
        m_Navigator.Grounded = false;
        Jump(high);
    }

    public override void Exit()
    {
        base.Exit();
        IsJumping = false;
    }

    public void Jump(float high)
    {
        if (high < 0) high = m_Navigator.NavConf.MaxJumpHeight;
        m_IgnoreGroundFixTime = c_NoLanding;
        m_CumulGravity = MathF.Sqrt(Math.Abs(m_Navigator.NavConf.Gravity) * 2 * high);
    }

    public override void Update()
    {
        base.Update();
        m_IgnoreGroundFixTime = Math.Max(0, m_IgnoreGroundFixTime - DeltaTime);
        if (m_CumulGravity < 0 && m_IgnoreGroundFixTime <= float.Epsilon && (Leave(IsInDeepWater(), ENavState.Swiming) || Leave(HasLanded(), ENavState.Grounded))) return;
        var move = Accelerate(m_Navigator.MaxSpeed);
        m_CumulGravity += m_Navigator.NavConf.Gravity * DeltaTime;
        Body.Velocity = move with { Y = m_CumulGravity };
    }

    bool HasLanded() => m_Navigator.Grounded = m_Navigator.TouchesGround();

    bool Leave(bool leaves, ENavState next)
    {
        if (!leaves) return false;
        m_Navigator.NavStateMachine.SetState(next);
        EndState();
        return true;
    }
}
