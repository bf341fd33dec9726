using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Menus.Shop;

/// <summary>Asks before something is bought.</summary>
public sealed class ShopConfirmationPopUpMenuState() : PopupMenuState(EPBAppState.ShopConfirmationPopUp);
