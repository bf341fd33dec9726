using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Menus.Lobby;

/// <summary>Who made the game.</summary>
public sealed class CreditScreenMenuState() : MenuState(EPBAppState.CreditsScreen);
