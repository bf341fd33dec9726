using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>What a rest stop offers.</summary>
[StateOf<GameAppState>]
public sealed class RestStopMenuState() : MenuState(EAppState.RestStopMenu);
