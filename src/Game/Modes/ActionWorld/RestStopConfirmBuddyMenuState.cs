using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>Asks before a creature stays at the rest stop.</summary>
public sealed class RestStopConfirmBuddyMenuState() : MenuState(EAppState.RestStopConfirmBuddyMenu);
