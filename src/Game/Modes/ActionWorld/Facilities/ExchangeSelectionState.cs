using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>Which creature to exchange.</summary>
[StateOf<GameAppState>]
public sealed class ExchangeSelectionState() : MenuState(EAppState.ExchangeSelection);
