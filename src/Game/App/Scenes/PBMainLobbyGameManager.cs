/*
 * Narrows the running game manager to this type, otherwise null.
 */
namespace PawBrawl.App.Scenes;

public sealed class PBMainLobbyGameManager : LobbySceneManager
{
    public static new PBMainLobbyGameManager? Instance => GameManager.Instance as PBMainLobbyGameManager;
}
