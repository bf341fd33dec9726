using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Modes.ActionWorld;

/// <summary>One thing of the bag.</summary>
public sealed class InventoryItemMenuState() : MenuState(EAppState.InventoryItemMenu);
