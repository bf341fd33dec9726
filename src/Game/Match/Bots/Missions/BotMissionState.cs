using System.Numerics;
using PawBrawl.AI;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Bots.Actions;
using PawBrawl.Match.Bots.Brain;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Scoring;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Bots.Missions;

/// <summary>
/// Something that a bot sets out to do: a row of actions, one after the other. It ends with the last of them, with one that
/// is aborted, or when something happens that changes everything; each mission says what that is.
/// </summary>
public abstract class BotMissionState : FSMState
{
    /// <summary>Those at the edge of its view count by their bodies.</summary>
    const float c_DeltaRangeCapsuleSollider = 5;

    /// <summary>How much farther it goes for a rival who is nearly down than for one who is whole, for who wears the crown, and for who carries the most.</summary>
    const float c_WayForLife = 6, c_WayForCrown = 3, c_WayForRiches = 8;

    const float c_GreedGrows = 4, c_MostGreed = 0.95f;

    /// <summary>So many crystals are worth a chase, however poor all others are.</summary>
    const int c_Rich = 30;

    readonly BotActionState[] m_ActionInMission;
    readonly StandByActionState m_StandBy;
    readonly DynamicFSM m_CurrentSubActionsFSM = new("BotActionStateFSM");
    EvaluatorBase[]? m_Evaluators;
    BotActionState? m_NextState;
    int m_CurrentActionIndex;

    protected BotMissionState(VoduzBotBaseApp bot, EBotMissionState mission, params BotActionState[] plan) : base(mission)
    {
        (VoduzBotApp, MissionStateEnum, m_ActionInMission, m_StandBy) = (bot, mission, plan, new StandByActionState(bot));
        m_CurrentSubActionsFSM.SetDefaultOption(FSM.EQueue.Clear);
        m_CurrentSubActionsFSM.SetDefaultOption(FSM.EStack.Clear);
        m_CurrentSubActionsFSM.SetDefaultOption(FSM.EExit.DoNothing);
        PushSubFsm(m_CurrentSubActionsFSM);
        foreach (var action in (ReadOnlySpan<BotActionState>)[m_StandBy, .. plan])
        {
            m_CurrentSubActionsFSM.RegisterState(action);
            action.OnActionEnd += ContinueMission;
            action.OnActionAbort += AbortMission;
        }
        Blackboard.OnRespawn += AbortMission;
    }

    /// <summary>However it ends.</summary>
    public event Action? OnMissionEnd;

    public EBotMissionState MissionStateEnum { get; }

    /// <summary>How good it looked when it was last asked.</summary>
    public float Evaluation { get; set; }

    /// <summary>What that was made of. None for a mission without numbers.</summary>
    public IReadOnlyList<EvaluatorBase> Evaluators => m_Evaluators ??= MissionEvaluatorFactory.CreateParameterEvaluators(VoduzBotApp, MissionStateEnum);

    protected VoduzBotBaseApp VoduzBotApp { get; }
    protected PBBotBlackboard Blackboard => VoduzBotApp.BotBlackboard;
    protected VoduzNetworker Avatar => Blackboard.VoduzNetworker;

    /// <summary>Whether there is anything to do for it.</summary>
    public abstract bool CanMissionBeSelected();

    public virtual float Evaluate()
    {
        float sum = 0;
        for (int i = 0; i < Evaluators.Count; i++) sum += Evaluators[i].ComputeEvaluationProperty();
        return sum;
    }

    public override void Enter()
    {
        base.Enter();
        (m_CurrentActionIndex, m_NextState) = (0, null);
        if (!InitBlackboardMembers()) AbortMission();
    }

    /// <summary>What it was doing is not taken up again.</summary>
    public override void Exit()
    {
        base.Exit();
        m_CurrentSubActionsFSM.ExitStates();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (m_NextState == null) ContinueMission();
        float delta = World.Clock.Delta;
        if (Blackboard.MissionSpawnBuddyDelay > 0) Blackboard.MissionSpawnBuddyDelay -= delta;
        if (Blackboard.SpawnBuddiesCoolDown > 0) Blackboard.SpawnBuddiesCoolDown -= delta;
    }

    /// <summary>Says where to go and whom it is about. False when there is nothing to do after all.</summary>
    protected abstract bool InitBlackboardMembers();

    protected void AbortMission()
    {
        if (Active && !IsOver()) OnMissionEnd?.Invoke();
    }

    protected static EPawBrawlTeam LeadingTeam => GlobalScoreManager.Instance.Live()?.CurrentLeadingTeam ?? EPawBrawlTeam.None;

    /// <summary>How much it is drawn to who leads or carries the most, from 0 to 1: not at all when it is to be gentle with a beginner, and soon as much as the best.</summary>
    protected float Greed => Math.Clamp(c_GreedGrows * Blackboard.BotDifficulty, 0, c_MostGreed);

    /// <summary>What an avatar carries, as everybody reads over its head, by what the richest does. In the first seconds nobody is rich.</summary>
    protected static float RichesOf(VoduzNetworker avatar)
    {
        int most = c_Rich;
        for (int i = 0; i < VoduzNetworker.Players.Count; i++) most = Math.Max(most, VoduzNetworker.Players[i].CrystalCount);
        return (float)avatar.CrystalCount / most;
    }

    /// <summary>The best enemy in sight; none while nobody is.</summary>
    protected EntityNetworker? GetAvailableTarget(float margin = c_DeltaRangeCapsuleSollider) =>
        Blackboard.OpponentsInSight.Count > 0 ? Avatar.VoduzManager.StatePawBrawl?.FightingState?.GetBestTargetOfType(s_Enemies, Blackboard.BotViewRange + margin) : null;

    /// <summary>Good bots look for the avatar that is easiest to bring down, or has most to lose; gentle ones take whoever is next to them.</summary>
    protected EntityNetworker? ChooseTarget()
    {
        var nearest = GetAvailableTarget();
        EntityNetworker? prey = null;
        float least = float.MaxValue, toWin = 0;
        for (int i = 0; nearest != null && i < Blackboard.OpponentPlayersInSight.Count; i++)
        {
            if (Blackboard.OpponentPlayersInSight[i].Live() is not VoduzNetworker { Killed: false } opponent || Blackboard.IsLetGo(opponent)) continue;
            float riches = RichesOf(opponent), effort = Vector3.Distance(opponent.Object.Position, Avatar.Object.Position) + c_WayForLife * opponent.GetLifeFillAmount() - c_WayForRiches * riches;
            if (opponent.Team == LeadingTeam) effort -= c_WayForCrown;
            if (effort < least) (prey, least) = (opponent, effort);
            toWin = Math.Max(toWin, riches);
        }
        return prey != null && Lehmer.Range(0f, 1f) < Looks(toWin) ? prey : nearest;
    }

    /// <summary>The chance that it looks whom to go for: the more there is to win, the greater. Where there is nothing, only the best do.</summary>
    float Looks(float toWin) => MathF.Pow(Math.Max(0, Blackboard.BotDifficulty), 4) + Greed * toWin;

    /// <summary>The mission is about somebody, who is followed.</summary>
    protected bool GoTo(EntityNetworker? target)
    {
        if (target != null) (Blackboard.BotTarget, Blackboard.GoToTarget) = (target, target.Object.Position);
        return target != null;
    }

    /// <summary>The mission is about a place.</summary>
    protected bool GoTo(Vector3? place)
    {
        (Blackboard.BotTarget, Blackboard.GoToTarget) = (null, place);
        return place != null;
    }

    protected static Vector3? Grounded(EntityNetworker? entity)
    {
        if (entity == null) return null;
        var place = entity.Object.Position;
        return PawBrawlHelper.GetGroundedPosition(ref place) ? place : null;
    }

    static readonly EPBType[] s_Enemies = [EPBType.Avatar, EPBType.Buddy];

    void ContinueMission()
    {
        if (!Active || IsOver()) return;
        if (m_CurrentActionIndex == m_ActionInMission.Length)
        {
            AbortMission();
            return;
        }
        m_NextState = Avatar.Killed ? m_StandBy : m_ActionInMission[m_CurrentActionIndex++];
        m_CurrentSubActionsFSM.ChangeState(m_NextState.Reference);
    }
}
