using System.Numerics;
using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Fighters;

namespace PawBrawl.Modes.ActionWorld.Exploration;

/// <summary>The player walks about.</summary>
public sealed class ExplorationSubState(ActionWorldPlayState playState) : AWSubState(playState, EActionWorldSubState.Exploration)
{
    /// <summary>Cosine between both ways of looking.</summary>
    const float c_Back = -0.2f;

    public override void Enter()
    {
        base.Enter();
        if (VoduzManager.Player.Live() is not { } player) return;
        player.StartPlayerControl();
        player.SetCameraFocus(cut: LooksBack());
    }

    /// <summary>From the far side of the player, as after a capture, a glide would look past him.</summary>
    static bool LooksBack() =>
        CameraManager.Camera is { } camera && CameraManager.Instance.GetVirtualCamera(ECameraType.Voduz) is { } next
        && Vector3.Dot(camera.Object.Forward.NoY().NormalizedSafe(), next.Object.Forward.NoY().NormalizedSafe()) < c_Back;
}
