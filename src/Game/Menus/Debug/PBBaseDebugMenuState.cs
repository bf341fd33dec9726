/*
 * Gives the developers' screens their shared life cycle: the prefab is loaded on entering and
 * unloaded on leaving, and a lost connection leads to the NoConnection screen in between. The way
 * to Home goes through CheckDataReceivedAndGoHome, which calls itself again after a delay until
 * the player's team is there or its tries are used up. State changes made here pass through
 * ForceEndTopStateAndSetState, which refuses null.
 */
using PawBrawl.App.Screens;
using PawBrawl.Menus.Matching;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Loadouts;

namespace PawBrawl.Menus.Debug;

/// <summary>Base of the developers' menu's screens. Without a network they all give way to the one that says so.</summary>
public abstract class PBBaseDebugMenuState : MenuState
{
    const int c_DataReceiveMaxTryCount = 6;

    /// <summary>
    /// Counts up over all calls and is not reset on leaving, so once the tries are used up, later
    /// calls without a team go home at once.
    /// </summary>
    int m_UserDataTestReceive;
    protected PBMainMenuManagerBase? m_MainMenuManager;

    protected PBBaseDebugMenuState(EPBDebugMenuSubState state) : base(state) => m_PrefabPath = "PawBrawl/DebugMenu/";

    public override void Initialize()
    {
        base.Initialize();
        m_MainMenuManager = PBMainMenuManagerBase.Instance.Live();
        m_MainMenuManager.IsValid($"{GetType().Name}.m_MainMenuManager");
    }

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
        // Exit has to remove this handler again; otherwise a screen already left would still force
        // the switch to NoConnection.
        InternetConnectivityManager.OnConnectionLost += ConnectionLost;
    }

    public override void Exit()
    {
        base.Exit();
        UnloadPrefab();
        InternetConnectivityManager.OnConnectionLost -= ConnectionLost;
    }

    public void ForceEndTopStateAndSetState(object? state)
    {
        // A null state is logged and the current screen stays.
        if (state == null) TQLog.Error("PBBaseDebugMenuState.ForceEndTopStateAndSetState() failed - Given reference is null");
        else Fsm?.ForceEndTopStateAndSetState(state);
    }

    /// <summary>
    /// Home may open only some seconds later, when the team is still missing.
    /// </summary>
    public void ChangeStateToHome() => CheckDataReceivedAndGoHome();

    protected void ConnectionLost() => ForceEndTopStateAndSetState(EPBDebugMenuSubState.NoConnection);

    /// <summary>Waits a few seconds for the player's team, once in the life of a screen.</summary>
    protected void CheckDataReceivedAndGoHome()
    {
        if (BuddiesGameTeamDataManager.Instance.Live() is not { HasTeam: true })
        {
            // The first six checks each wait one second; the seventh warns and goes home without a
            // team.
            if (m_UserDataTestReceive++ < c_DataReceiveMaxTryCount)
            {
                CoroutineManager.Delay(1, CheckDataReceivedAndGoHome);
                return;
            }
            TQLog.Warning("No UserDataRequest Received. No initial data.");
        }
        ForceEndTopStateAndSetState(EPBDebugMenuSubState.Home);
    }
}
