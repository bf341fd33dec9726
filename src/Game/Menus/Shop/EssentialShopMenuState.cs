using PawBrawl.App.Flow;

namespace PawBrawl.Menus.Shop;

/// <summary>Weapons, creatures and ultimates for sale.</summary>
[StateOf<GameAppState>]
public sealed class EssentialShopMenuState() : BaseShopMenuState(EPBAppState.EssentialShop);
