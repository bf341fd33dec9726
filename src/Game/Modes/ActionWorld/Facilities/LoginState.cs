using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>Signs in with the old account.</summary>
[StateOf<GameAppState>]
public sealed class LoginState() : MenuState(EAppState.Login);
