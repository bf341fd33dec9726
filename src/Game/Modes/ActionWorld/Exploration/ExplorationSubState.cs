using PawBrawl.Match.Fighters;

namespace PawBrawl.Modes.ActionWorld.Exploration;

/// <summary>The player walks about.</summary>
public sealed class ExplorationSubState(ActionWorldPlayState playState) : AWSubState(playState, EActionWorldSubState.Exploration)
{
    public override void Enter()
    {
        base.Enter();
        if (VoduzManager.Player.Live() is not { } player) return;
        player.StartPlayerControl();
        player.SetCameraFocus();
    }
}
