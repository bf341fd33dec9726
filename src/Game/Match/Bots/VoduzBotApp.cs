using PawBrawl.Data.Sheets.Match;
using PawBrawl.Match.Arena;
using PawBrawl.Match.Bots.Missions;
using PawBrawl.Match.Bots.Parallel;
using PawBrawl.Match.Bots.States;

namespace PawBrawl.Match.Bots;

/// <summary>The arena's bot. Beside its mission it strikes, calls buddies and uses its ultimate as the situation asks for it.</summary>
public sealed class VoduzBotApp : VoduzBotBaseApp
{
    readonly DynamicFSM m_ParallelActionsFSM = new("ParallelActionStateFSM");
    /// <summary>In the order of their names' values.</summary>
    readonly List<ParallelActionState> m_Actions = [];
    readonly List<EBotMissionState> m_MissionsBlockParallelAction = [EBotMissionState.HideInBush];

    public EBotParallelAction CurrentParrallelAction => m_ParallelActionsFSM.TopState is ParallelActionState running ? running.CurrentState : EBotParallelAction.None;

    public void ChangeState(EBotParallelAction action)
    {
        if (action != EBotParallelAction.None) m_ParallelActionsFSM.ChangeState(m_Actions[(int)action].Reference);
    }

    public override void Initialize()
    {
        base.Initialize();
        CrystalBaseNetworker.OnCrystalRespawn += CrystalRespawn;
        CrystalBaseNetworker.OnCrystalDespawn += CrystalDespawn;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        CrystalBaseNetworker.OnCrystalRespawn -= CrystalRespawn;
        CrystalBaseNetworker.OnCrystalDespawn -= CrystalDespawn;
    }

    public override void Update()
    {
        base.Update();
        if (BotBlackboard.BotState == EVoduzBotState.StandBy) return;
        if (CurrentParrallelAction == EBotParallelAction.NoParallelAction && !m_MissionsBlockParallelAction.Contains(BotBlackboard.BotMission)) ChangeState(BotSituationHelper.ChooseParalleAction(this));
    }

    protected override BotMissionBaseApp InitBotMissionApp() => new BotMissionApp(this);

    protected override void InitParallelActionStateMachine()
    {
        m_ParallelActionsFSM.SetDefaultOption(FSM.EQueue.Clear);
        m_ParallelActionsFSM.SetDefaultOption(FSM.EStack.Clear);
        m_ParallelActionsFSM.SetDefaultOption(FSM.EExit.DoNothing);
        m_Actions.Add(new NoParallelActionState(this));
        m_Actions.Add(new VoduzActionParallelActionState(this));
        for (var situation = EBotParallelAction.Attack; situation < EBotParallelAction.Count; situation++) m_Actions.Add(new SituationParallelActionState(this, situation));
        m_Actions.ForEach(m_ParallelActionsFSM.RegisterState);
        ChangeState(EBotParallelAction.NoParallelAction);
        AddExistingTQComponent(m_ParallelActionsFSM);
    }

    void CrystalRespawn(CrystalBaseNetworker crystal) => BotBlackboard?.OnCrystalRespawn?.Invoke(crystal);
    void CrystalDespawn(CrystalBaseNetworker crystal) => BotBlackboard?.OnCrystalDespawn?.Invoke(crystal);
}
