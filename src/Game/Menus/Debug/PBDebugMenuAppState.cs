/*
 * Runs the scene of the developers' menu by means of a sub-FSM that holds one state for each of
 * its screens. Enter builds that machine and hooks it to two outside events: the first connection
 * check picks the opening screen, and a changed matchmaking ticket leads to the search screen.
 * Exit removes the machine and both hooks. The machine sits in a static field because the event
 * handlers are static too.
 */
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Interface;
using PawBrawl.Menus.Matching;
using PawBrawl.Menus.Party;
using PawBrawl.Online.Boot;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Debug;

/// <summary>Runs the developers' menu.</summary>
[StateOf<GameAppState>]
public sealed class PBDebugMenuAppState() : PlayState(EGameScene.PBDebugMenu)
{
    const string s_SubFsmReference = "PBDebugMenuAppStateFSM";

    static DynamicFSM? m_MainMenuFSM;

    public override void Enter()
    {
        base.Enter();
        // Missing settings count as production: the inner pattern fails on null as well, so either
        // case goes to the main lobby and no menu is built.
        if (TQSettings.Instance.Live() is not { Environment: not EBuildVersionEnvironment.Production })
        {
            GameManager.Instance.Live()?.ChangeScene(EGameScene.PBMainLobby);
            return;
        }
        InitFSM();
        InitUIElements();
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }

    public override void Exit()
    {
        base.Exit();
        RemoveSubFsm(s_SubFsmReference);
        // The public static handlers can still be called after this; with null here they change no
        // state.
        m_MainMenuFSM = null;
        InternetConnectivityManager.OnInitialConnectionChecked -= StartInitialState;
        FusionPartyManager.OnMatchmakingTicketIdChanged -= OnMatchmakingTicketIdChanged;
    }

    /// <summary>A ticket for a match came or went.</summary>
    public static void OnMatchmakingTicketIdChanged(string ticket)
    {
        PlayFabMatchmaker.TicketToJoin = ticket;
        m_MainMenuFSM?.ChangeState(EPBDebugMenuSubState.FindingMatch);
    }

    /// <summary>
    /// Null, meaning not checked yet, would count as no connection, so InitFSM calls this directly
    /// only once an answer is there.
    /// </summary>
    public static void StartInitialState() =>
        m_MainMenuFSM?.ChangeState(InternetConnectivityManager.IsConnected == true ? EPBDebugMenuSubState.TitleScreen : EPBDebugMenuSubState.NoConnection);

    void InitFSM()
    {
        m_MainMenuFSM = new DynamicFSM(s_SubFsmReference) { Parent = this };
        m_MainMenuFSM.SetDefaultOption(FSM.EQueue.Clear);
        m_MainMenuFSM.SetDefaultOption(FSM.EStack.Clear);
        m_MainMenuFSM.SetDefaultOption(FSM.EExit.DoNothing);
        m_MainMenuFSM.RegisterStatesOf<PBDebugMenuAppState>();
        PushSubFsm(m_MainMenuFSM);
        InternetConnectivityManager.OnInitialConnectionChecked += StartInitialState;
        FusionPartyManager.OnMatchmakingTicketIdChanged += OnMatchmakingTicketIdChanged;
        // The check may have ended before the subscription above, and its event would then not
        // start the menu.
        if (InternetConnectivityManager.IsConnected != null) StartInitialState();
    }

    static void InitUIElements()
    {
        var root = GameManager.Instance.Live()?.GameUI;
        if (!root.IsValid("PBDebugMenuAppState.uiRoot")) return;
        var version = root.Find("VersionText")?.Get<Text>();
        if (version.IsValid("PBDebugMenuAppState.m_VersionText")) version.Value = Revision.CompleteRevision;
    }
}
