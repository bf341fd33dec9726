using PawBrawl.App.Scenes;

namespace PawBrawl.Menus.Lobby;

public sealed class PBMainLobbyGameManager : LobbySceneManager
{
    public static new PBMainLobbyGameManager? Instance => GameManager.Instance as PBMainLobbyGameManager;
}
