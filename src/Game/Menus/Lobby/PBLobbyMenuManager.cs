using PawBrawl.Menus.Matching;

namespace PawBrawl.Menus.Lobby;

/// <summary>Starts matches from the lobby.</summary>
public sealed class PBLobbyMenuManager : PBMainMenuManagerBase;
