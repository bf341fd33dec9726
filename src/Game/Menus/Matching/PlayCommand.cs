using PawBrawl.App.Flow;
using PawBrawl.Engine.Scripting;
using PawBrawl.Menus.Lobby;

namespace PawBrawl.Menus.Matching;

/// <summary>Searches a match, alone or with the party, and goes there.</summary>
sealed class PlayCommand : ScriptCommand
{
    public override string Usage => "play";

    public override void Begin(string[] args)
    {
        (PBMainLobbyPlayAppState.Instance?.StateMachine ?? throw new InvalidOperationException("There is no menu to start a match from.")).ChangeState(EPBAppState.MainMenuLobbyMatching);
    }
}
