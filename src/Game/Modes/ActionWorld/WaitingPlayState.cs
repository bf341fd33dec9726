using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>Waits over the scene until the player begins.</summary>
public sealed class WaitingPlayState() : MenuState(EAppState.WaitingPlay);
