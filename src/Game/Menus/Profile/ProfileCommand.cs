using PawBrawl.Engine.Scripting;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Session;

namespace PawBrawl.Menus.Profile;

/// <summary>Opens the player's own profile from wherever he is in the lobby.</summary>
sealed class ProfileCommand : ScriptCommand
{
    public override string Usage => "profile";

    public override void Begin(string[] args)
    {
        var fsm = PBMainLobbyPlayAppState.Instance?.StateMachine ?? throw new InvalidOperationException("The lobby is not open.");
        MainLobbyGraphQLRequestsManager.QueryGetPrivateProfile(me => PrivateProfileMenuState.Show(fsm, me!), null);
    }
}
