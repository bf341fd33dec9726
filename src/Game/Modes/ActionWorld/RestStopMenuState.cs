using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>What a rest stop offers.</summary>
public sealed class RestStopMenuState() : MenuState(EAppState.RestStopMenu);
