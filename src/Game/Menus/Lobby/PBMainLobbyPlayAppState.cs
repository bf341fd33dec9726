using PawBrawl.App.Flow;

namespace PawBrawl.Menus.Lobby;

/// <summary>Runs the lobby's scene.</summary>
public sealed class PBMainLobbyPlayAppState() : PlayState(EGameScene.PBMainLobby)
{
    protected override string Template => "";

    public override void Enter()
    {
        base.Enter();
        LockedBlackFadeOut(useDelayFromUnlockInputs: true);
    }
}
