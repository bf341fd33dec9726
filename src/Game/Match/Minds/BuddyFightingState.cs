using PawBrawl.Match.Bodies.Brains;
using PawBrawl.Match.Fighters.Buddies;
using PawBrawl.Match.Fighters.States;
using PawBrawl.Match.Fighters.Zones;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Minds;

/// <summary>A buddy that fights by itself: its mind gives orders, one of five states carries them out.</summary>
public sealed class BuddyFightingState : FightingState
{
    readonly DynamicFSM m_SubMachine = new("BrainStateArena");
    readonly BuddyFightStateChanger m_FightStateChanger;
    EBrainStateArenaSubState? m_StateOnStop;
    EntityNetworker? m_Target;

    public BuddyFightingState(FighterStateMachine stateMachine, BrainStatePawBrawl brainState, PBBuddyData buddyData) : base(stateMachine)
    {
        (BrainStateArena, BuddyData) = (brainState, buddyData);
        m_SubMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_SubMachine.SetDefaultOption(FSM.EStack.Replace);
        m_SubMachine.SetDefaultOption(FSM.EExit.DoNothing);
        foreach (var state in (ReadOnlySpan<BaseState>)[new IdleState(this), new AttackState(this), new HarvestState(this), new RecallingState(this), new DoNothingState(this)])
            m_SubMachine.RegisterState(state);
        PushSubFsm(m_SubMachine);
        m_SubMachine.ChangeState(EBrainStateArenaSubState.Idle);
        m_FightStateChanger = AddExistingTQComponent(new BuddyFightStateChanger(this));
        m_FightStateChanger.OnNewOrder += OnNewOrder;
    }

    /// <summary>It may go now; at every step until somebody takes it away.</summary>
    public event Action? OnRecallEnd;

    public BrainStatePawBrawl BrainStateArena { get; }
    public PBBuddyData BuddyData { get; }
    public BuddyNetworker BuddyNetworker => BrainStateArena.BuddyNetworker;
    public VoduzNetworker VoduzMaster => BrainStateArena.VoduzMaster;
    public IABrain Brain => BrainStateArena.Brain;
    public EntityNetworker? Target => m_Target.Live();

    /// <summary>Where it belongs. None once it is knocked out.</summary>
    public ZoneDetector? InfluenceZone => m_FightStateChanger.InfluenceZone;

    /// <summary>What it does, or will do with the next step it can take.</summary>
    public EBrainStateArenaSubState Order => m_SubMachine.CurrentStateRef as EBrainStateArenaSubState? ?? EBrainStateArenaSubState.None;

    /// <summary>Nothing else counts any more, also if it is held before it could begin.</summary>
    public bool IsRecalling => (m_StateOnStop ?? Order) == EBrainStateArenaSubState.Recalling;

    public void PrepareRecall() => ChangeState(EBrainStateArenaSubState.Recalling);

    public void RefreshTargeting()
    {
        if (!BuddyNetworker.Killed) m_FightStateChanger.RecalculateTarget();
    }

    /// <summary>It never gets up again.</summary>
    public void KnockedOut()
    {
        Brain.IA.Move.Stop(true);
        Brain.IA.LookAt.Stop();
        Brain.IA.Stop();
        if (BuddyNetworker.Navigator is { } navigator) navigator.Enable = false;
        m_FightStateChanger.Destroy();
    }

    /// <summary>The match stands still.</summary>
    public void OnStopped()
    {
        m_StateOnStop ??= Order;
        m_SubMachine.ChangeState(EBrainStateArenaSubState.DoNothing);
    }

    public void OnResumed()
    {
        if (m_StateOnStop is { } state) m_SubMachine.ChangeState(state);
        m_StateOnStop = null;
    }

    public override void Enter()
    {
        base.Enter();
        RefreshTargeting();
    }

    public override void Update()
    {
        base.Update();
        if (BuddyNetworker.InNetworkPipeline && BuddyInvoker.GoesHomeWithMaster && VoduzMaster is { InNetworkPipeline: true, Killed: true } && VoduzMaster.BuddyInvokers.TryGetValue(BuddyNetworker.Unit, out var invoker)) invoker.StartRecalling();
    }

    public override void Exit()
    {
        base.Exit();
        Brain.IA.LookAt.Stop();
        Brain.IA.Move.Stop(false);
    }

    internal void FireRecallEnd() => OnRecallEnd?.Invoke();

    /// <summary>Orders come also while it is held or still arriving; then the last one counts.</summary>
    void OnNewOrder(EBrainStateArenaSubState state, EntityNetworker? target)
    {
        m_Target = target;
        ChangeState(state);
    }

    void ChangeState(EBrainStateArenaSubState state)
    {
        if (BuddyNetworker.Killed) return;
        if (m_StateOnStop != null) m_StateOnStop = state;
        else m_SubMachine.ChangeState(state);
    }
}
