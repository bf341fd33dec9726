using PawBrawl.App.Flow;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Menus.Lobby;

/// <summary>Opens a screen of the lobby, also one to which no button leads.</summary>
sealed class ScreenCommand : ScriptCommand
{
    public override string Usage => "screen MainMenuLobby|...";

    public override void Begin(string[] args) =>
        (PBMainLobbyPlayAppState.Instance?.StateMachine ?? throw new InvalidOperationException("The lobby is not open.")).ChangeState(Enum.Parse<EPBAppState>(args[0]));
}
