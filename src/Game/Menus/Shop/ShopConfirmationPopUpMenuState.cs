using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Shop;

/// <summary>Asks before something is bought.</summary>
[StateOf<GameAppState>]
public sealed class ShopConfirmationPopUpMenuState() : PopupMenuState(EPBAppState.ShopConfirmationPopUp);
