using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Menus.Lobby;

/// <summary>Runs the lobby's scene.</summary>
[StateOf<GameAppState>]
public sealed class PBMainLobbyPlayAppState() : PlayState(EGameScene.PBMainLobby)
{
    protected override string Template => "";

    public override void Enter()
    {
        base.Enter();
        Play(EFmodEvent.PawBrawl_Music_Menu, "MenuName", "Main");
        LockedBlackFadeOut(LobbyNotice.Show, useDelayFromUnlockInputs: true);
    }
}
