using PawBrawl.App;
using PawBrawl.App.Menus;

namespace PawBrawl.Menus.Lobby;

/// <summary>How far the player has come in the league.</summary>
public sealed class ZenithLeagueProgressionPopUpState() : PopupMenuState(EPBAppState.ZenithLeagueProgressionPopUp);
