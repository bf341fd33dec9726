using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Menus.Shop;

/// <summary>Currency for sale.</summary>
public sealed class PurchaseCurrencyMenuState() : MenuState(EPBAppState.PurchaseCurrency);
