using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Shop;

/// <summary>Shows what was bought.</summary>
[StateOf<GameAppState>]
public sealed class ShopConfirmationOverlayMenuState() : PopupMenuState(EPBAppState.ShopConfirmationScreenOverlay);
