using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>The creatures that travel along.</summary>
public sealed class PartyMenuState() : MenuState(EAppState.PartyMenu);
