using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>A creature at the rest stop.</summary>
public sealed class RestStopBuddyMenuState() : MenuState(EAppState.RestStopBuddyMenu);
