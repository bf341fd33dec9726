using PawBrawl.Engine.Scripting;
using PawBrawl.Menus.Lobby;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>Makes an avatar by the steps of a file, also of one that the game itself does not use.</summary>
sealed class CreateCommand : ScriptCommand
{
    public override string Usage => "create NewPlayer|Everything|...";

    public override void Begin(string[] args) =>
        AvatarCreationMenuState.Show(PBMainLobbyPlayAppState.Instance?.StateMachine ?? throw new InvalidOperationException("The lobby is not open."), args[0]);
}
