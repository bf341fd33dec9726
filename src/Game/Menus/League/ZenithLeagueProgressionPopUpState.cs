using PawBrawl.App.Flow;
using PawBrawl.App.Screens;

namespace PawBrawl.Menus.League;

/// <summary>How far the player has come in the league.</summary>
[StateOf<GameAppState>]
public sealed class ZenithLeagueProgressionPopUpState() : PopupMenuState(EPBAppState.ZenithLeagueProgressionPopUp);
