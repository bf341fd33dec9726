using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Menus.Shop;

/// <summary>Clothes for sale.</summary>
public sealed class FashionShopMenuState() : MenuState(EPBAppState.FashionShop);
