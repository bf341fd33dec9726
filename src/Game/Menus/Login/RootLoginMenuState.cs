using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Menus.Lobby;
using PawBrawl.UI.Layout;

namespace PawBrawl.Menus.Login;

/// <summary>
/// Holds the login's screens, over the one that asked for them, and closes with the last. What they are for stands in the exchange
/// table under LoginType.
/// </summary>
[StateOf<PBMainLobbyPlayAppState>, StateOf<GameAppState>]
public sealed class RootLoginMenuState : BaseMainLobbyMenuState
{
    const string c_StateMachine = "RootLoginMenuStateFSM";

    DynamicFSM? m_StateMachine;

    public RootLoginMenuState() : base(EPBAppState.RootLoginMenu) => (m_HasSettings, m_SortingLayer) = (false, ECanvasSortingLayer.WinPopup);

    public override void Enter()
    {
        base.Enter();
        InitStateMachine();
        FSM.OnEnterState += OnStateEntered;
        FSM.OnExitState += OnStateExited;
    }

    public override void Exit()
    {
        FSM.OnEnterState -= OnStateEntered;
        FSM.OnExitState -= OnStateExited;
        base.Exit();
        RemoveSubFsm(c_StateMachine);
        m_StateMachine = null;
    }

    /// <summary>Over the title one still sees the friends who wait there; in the lobby its buttons would show between the fields.</summary>
    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        m_GuiPrefab!.Find("Ground")?.SetActive(ReadValue(EStateExchange.LoginType, ELoginType.Normal) == ELoginType.AccountBinding);
    }

    protected override void GoToPreviousState()
    {
        if (m_StateMachine?.TopState is BaseLoginMenuState { NeedBackButton: true } screen) screen.GoToPreviousState();
    }

    void InitStateMachine()
    {
        m_StateMachine = new DynamicFSM(c_StateMachine);
        m_StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_StateMachine.SetDefaultOption(FSM.EStack.Replace);
        m_StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        m_StateMachine.RegisterStatesOf<RootLoginMenuState>();
        m_StateMachine.ChangeState(EPBAppState.PBLoginMenu);
        PushSubFsm(m_StateMachine);
    }

    void OnStateEntered(FSMState state)
    {
        if (state is not BaseLoginMenuState screen) return;
        (m_HasBackButton, m_MenuTitleID) = (screen.NeedBackButton, screen.BackButtonText);
        Header?.SetActiveBackButton(m_HasBackButton, m_MenuTitleID);
    }

    void OnStateExited(FSMState state)
    {
        if (state is BaseLoginMenuState && m_StateMachine is { NextStatesCount: 0, StateStackCount: 0 }) CloseWithAnim();
    }
}
