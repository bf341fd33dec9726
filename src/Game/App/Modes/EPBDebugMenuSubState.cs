namespace PawBrawl.App.Modes;

/// <summary>Screens of the developers' menu.</summary>
public enum EPBDebugMenuSubState { TitleScreen, Home, FindingMatch, NoConnection, MatchSettings, RequestingServer }
