using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Shop;

/// <summary>Asks before a creature is bought.</summary>
[StateOf<GameAppState>]
public sealed class ShopConfirmationBuddyPopUpMenuState() : PopupMenuState(EPBAppState.ShopConfirmationBuddyPopUp);
