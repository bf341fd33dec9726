using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Start;

/// <summary>Where lessons leave the way into the lobby: whoever has one to take is sent there from here.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class FTUEEnterTestScreenMenuState() : BaseMainLobbyMenuState(EPBAppState.FTUEEnterTestMenu)
{
    public static void Show(FSM fsm, Action? onExitState = null) => Open<FTUEEnterTestScreenMenuState>(fsm, EPBAppState.FTUEEnterTestMenu, onExitState);

    public override void Enter()
    {
        base.Enter();
        if (!PBFTUEManager.FTUEnterTestScreen) GoToNextState();
        // His session was lost on the way: everybody counts as new before his data is there.
        else if (ClientPlayFabManager.UserData == null)
        {
            CloseImmediatly();
            Fsm!.SetState(EPBAppState.PBAutoLogin);
        }
        else
        {
            PBFTUEManager.LaunchNextStepFTUE(GoToAvatarCreation, GoToMainLobby);
            CloseImmediatly();
        }
    }

    void GoToNextState()
    {
        CloseImmediatly();
        Fsm!.SetState(EPBAppState.ProcessDeepLink);
    }

    void GoToAvatarCreation() => Fsm!.SetState(EPBAppState.AvatarCreationMenu, FSM.EStack.Clear);
    void GoToMainLobby() => Fsm!.SetState(EPBAppState.MainMenuLobby, FSM.EStack.Clear);
}
