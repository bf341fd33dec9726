using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Login;

/// <summary>The ways to sign in.</summary>
[StateOf<GameAppState>]
public sealed class RootLoginMenuState() : MenuState(EPBAppState.RootLoginMenu);
