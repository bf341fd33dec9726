using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Menus.Shop;

/// <summary>Shows what was bought.</summary>
public sealed class ShopConfirmationOverlayMenuState() : PopupMenuState(EPBAppState.ShopConfirmationScreenOverlay);
