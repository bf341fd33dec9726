using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Menus.Lobby;

/// <summary>The ways to sign in.</summary>
public sealed class RootLoginMenuState() : MenuState(EPBAppState.RootLoginMenu);
