using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Modes.ActionWorld.Facilities;

/// <summary>One thing of the bag.</summary>
[StateOf<GameAppState>]
public sealed class InventoryItemMenuState() : MenuState(EAppState.InventoryItemMenu);
