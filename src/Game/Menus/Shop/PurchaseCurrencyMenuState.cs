using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Shop;

/// <summary>Currency for sale.</summary>
[StateOf<GameAppState>]
public sealed class PurchaseCurrencyMenuState() : MenuState(EPBAppState.PurchaseCurrency);
