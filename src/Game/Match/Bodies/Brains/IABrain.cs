using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Bodies.Brains;

/// <summary>What a creature is doing: waiting, following, patrolling, or fighting in an arena. Others tell it what.</summary>
public sealed class IABrain : TQObject
{
    readonly DynamicFSM m_StateMachine = new("BrainStateMachine");
    BrainStateFollow m_StateFollow = null!;

    public IA IA { get; private set; } = null!;

    /// <summary>None before the creature was called into an arena.</summary>
    public BrainState? Fighting { get; private set; }

    /// <summary>Seconds of the running step.</summary>
    public float DeltaTime { get; private set; }

    public object? State => m_StateMachine.TopStateReference;

    /// <summary>Told to follow, and to nothing else since.</summary>
    internal bool Follows => EBrainState.Follow.Equals(m_StateMachine.CurrentStateRef);

    public void Init(Navigator navigator, IA ia)
    {
        IA = ia;
        m_StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_StateMachine.SetDefaultOption(FSM.EStack.Replace);
        m_StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        m_StateFollow = new BrainStateFollow(this, navigator.NavConf);
        m_StateMachine.RegisterState(new BrainStateWait(this));
        m_StateMachine.RegisterState(m_StateFollow);
        m_StateMachine.RegisterState(new BrainStatePatrol(this, navigator.RigidBody));
        m_StateMachine.SetState(EBrainState.Wait);
    }

    public override void Shutdown()
    {
        base.Shutdown();
        m_StateMachine.Shutdown();
    }

    public void FireUpdate(float deltaTime)
    {
        DeltaTime = deltaTime;
        m_StateMachine.Update();
    }

    public void Stop() => Fighting?.OnStopped();
    public void Resume() => Fighting?.OnResumed();

    /// <summary>Does nothing by itself: <see cref="IA.Move"/> takes orders.</summary>
    public void Wait() => m_StateMachine.ChangeState(EBrainState.Wait);

    public void PatrolInsideTerritory() => m_StateMachine.ChangeState(EBrainState.Patrol);

    /// <param name="slots">Places around whom it follows.</param>
    public void FollowSomething(AWPosition slots)
    {
        m_StateFollow.SetAWPositionToFollow(slots);
        m_StateMachine.ChangeState(EBrainState.Follow);
    }

    /// <summary>Now it does what it is called into the arena for.</summary>
    public void Fight(BrainState state)
    {
        if (Fighting == null) m_StateMachine.RegisterState(Fighting = state);
        m_StateMachine.SetState(EBrainState.PawBrawl);
    }
}
