using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Menus.Shop;

/// <summary>Asks before a creature is bought.</summary>
public sealed class ShopConfirmationBuddyPopUpMenuState() : PopupMenuState(EPBAppState.ShopConfirmationBuddyPopUp);
