using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>A creature at the rest stop.</summary>
[StateOf<GameAppState>]
public sealed class RestStopBuddyMenuState() : MenuState(EAppState.RestStopBuddyMenu);
