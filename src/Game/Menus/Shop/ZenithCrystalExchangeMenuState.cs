using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Menus.Shop;

/// <summary>Changes one currency into the other.</summary>
public sealed class ZenithCrystalExchangeMenuState() : MenuState(EPBAppState.ZenithCrystalExchange);
