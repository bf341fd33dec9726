using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Shop;

/// <summary>Changes one currency into the other.</summary>
[StateOf<GameAppState>]
public sealed class ZenithCrystalExchangeMenuState() : MenuState(EPBAppState.ZenithCrystalExchange);
