using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Menus.Lobby;

namespace PawBrawl.Menus.Start;

/// <summary>Where lessons leave the way into the lobby: whoever has one to take is sent there from here. There are none yet.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class FTUEEnterTestScreenMenuState() : BaseMainLobbyMenuState(EPBAppState.FTUEEnterTestMenu)
{
    public override void Enter()
    {
        base.Enter();
        GoToNextState();
    }

    void GoToNextState()
    {
        CloseImmediatly();
        Fsm!.SetState(EPBAppState.ProcessDeepLink);
    }
}
