using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Menus.Shop;

/// <summary>The player cannot pay.</summary>
public sealed class ShopInsufficientBalancePopUpMenuState() : PopupMenuState(EPBAppState.ShopInsufficientBalancePopUp);
