using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Shop;

/// <summary>The player cannot pay.</summary>
[StateOf<GameAppState>]
public sealed class ShopInsufficientBalancePopUpMenuState() : PopupMenuState(EPBAppState.ShopInsufficientBalancePopUp);
