namespace PawBrawl.Menus.Debug;

/// <summary>Shows its template; nothing leads to it.</summary>
[StateOf<PBDebugMenuAppState>]
public sealed class PBDebugMenuMatchSettingsState() : PBBaseDebugMenuState(EPBDebugMenuSubState.MatchSettings);
