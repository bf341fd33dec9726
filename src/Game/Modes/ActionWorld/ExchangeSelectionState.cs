using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>Which creature to exchange.</summary>
public sealed class ExchangeSelectionState() : MenuState(EAppState.ExchangeSelection);
