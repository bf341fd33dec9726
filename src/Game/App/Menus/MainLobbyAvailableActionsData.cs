namespace PawBrawl.App.Menus;

/// <summary>Where in the lobby there is news.</summary>
public sealed record MainLobbyAvailableActionsData(bool Mail, bool Adventure, bool FriendRequest);
