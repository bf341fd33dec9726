using PawBrawl.App.Flow;

namespace PawBrawl.Menus.Shop;

/// <summary>Changes one currency into the other.</summary>
[StateOf<GameAppState>]
public sealed class ZenithCrystalExchangeMenuState() : ClosedShopMenuState(EPBAppState.ZenithCrystalExchange);
