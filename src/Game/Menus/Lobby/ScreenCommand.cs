using PawBrawl.App.Flow;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Menus.Lobby;

/// <summary>Opens a screen of the lobby, also one to which no button leads, or one that lies over everything, such as a shop.</summary>
sealed class ScreenCommand : ScriptCommand
{
    public override string Usage => "screen MainMenuLobby|...";

    public override void Begin(string[] args)
    {
        var lobby = PBMainLobbyPlayAppState.Instance?.StateMachine ?? throw new InvalidOperationException("The lobby is not open.");
        if (!Enum.TryParse(args[0], out EPBAppState screen)) throw new FormatException($"EPBAppState has no screen '{args[0]}'.");
        if (lobby.IsStateRegistered(screen)) lobby.ChangeState(screen);
        else if (GameAppState.ActiveSubFsm is { } game && game.IsStateRegistered(screen)) game.SetState(screen, FSM.EStack.Push);
        else throw new InvalidOperationException($"No class is the screen '{screen}'.");
    }
}
