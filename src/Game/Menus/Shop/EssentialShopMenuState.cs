using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Menus.Shop;

/// <summary>Weapons, creatures and ultimates for sale.</summary>
public sealed class EssentialShopMenuState() : MenuState(EPBAppState.EssentialShop);
