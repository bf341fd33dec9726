using PawBrawl.App.Scenes;
using PawBrawl.Engine.Input;

namespace PawBrawl.Menus.Lobby;

public sealed class PBMainLobbyGameManager : LobbySceneManager
{
    public static new PBMainLobbyGameManager? Instance => GameManager.Instance as PBMainLobbyGameManager;

    protected override void UpdateCheatCodes(InputDevices keys)
    {
        base.UpdateCheatCodes(keys);
        PBCheatCodeManager.UpdateKeyboardCheatCode();
    }
}
