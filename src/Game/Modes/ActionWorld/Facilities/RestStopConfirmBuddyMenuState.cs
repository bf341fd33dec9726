using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>Asks before a creature stays at the rest stop.</summary>
[StateOf<GameAppState>]
public sealed class RestStopConfirmBuddyMenuState() : MenuState(EAppState.RestStopConfirmBuddyMenu);
