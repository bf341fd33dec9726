using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.Settings;

/// <summary>Who made the game.</summary>
[StateOf<GameAppState>]
public sealed class CreditScreenMenuState() : MenuState(EPBAppState.CreditsScreen);
