using PawBrawl.App.Flow;

namespace PawBrawl.Menus.Shop;

/// <summary>Currency for sale.</summary>
[StateOf<GameAppState>]
public sealed class PurchaseCurrencyMenuState() : ClosedShopMenuState(EPBAppState.PurchaseCurrency);
