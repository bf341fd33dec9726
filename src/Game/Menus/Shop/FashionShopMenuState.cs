using PawBrawl.App.Flow;

namespace PawBrawl.Menus.Shop;

/// <summary>Clothes for sale.</summary>
[StateOf<GameAppState>]
public sealed class FashionShopMenuState() : BaseShopMenuState(EPBAppState.FashionShop);
