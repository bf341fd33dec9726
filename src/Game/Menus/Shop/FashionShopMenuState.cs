using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Shop;

/// <summary>Clothes for sale.</summary>
[StateOf<GameAppState>]
public sealed class FashionShopMenuState() : MenuState(EPBAppState.FashionShop);
