namespace PawBrawl.Menus.Debug;

/// <summary>Screens of the developers' menu.</summary>
public enum EPBDebugMenuSubState { TitleScreen, Home, FindingMatch, NoConnection, MatchSettings, RequestingServer }
