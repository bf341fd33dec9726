using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Shop;

/// <summary>Weapons, creatures and ultimates for sale.</summary>
[StateOf<GameAppState>]
public sealed class EssentialShopMenuState() : MenuState(EPBAppState.EssentialShop);
