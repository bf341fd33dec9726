using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.CardBattle.Menus;

/// <summary>The creatures that travel along.</summary>
[StateOf<GameAppState>]
public sealed class PartyMenuState() : MenuState(EAppState.PartyMenu);
