using PawBrawl.App.Cameras;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;
using PawBrawl.UI.Helpers;

namespace PawBrawl.Match.Flow;

/// <summary>The player sees his avatar fall, before he is told how long it takes.</summary>
[StateOf<PBPlayAppState>]
public sealed class VoduzKOState() : PBPlaySubState(EPBPlaySubState.VoduzKO)
{
    const float c_DeathCamDuration = 2;

    SceneObject? m_DeathCameraTarget;
    float m_ProgressTime;

    public override void Enter()
    {
        base.Enter();
        m_ProgressTime = 0;
        MatchScreens.Controls?.SetEnableUI(false);
        VibrationManager.Vibrate();
        if (!VoduzNetworker.IsMainPlayerSet) return;
        m_DeathCameraTarget = new SceneObject("DeathTarget") { Position = VoduzNetworker.MainPlayer.LastAlivePosition };
        CameraManager.SwapCamera(ECameraType.PawBrawlVoduzDeath, null, m_DeathCameraTarget, cut: false);
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        m_ProgressTime += World.Clock.Delta;
        // Later the avatar is taken out of the arena.
        if (m_ProgressTime < VoduzDeath.c_TumbleTime && VoduzNetworker.IsMainPlayerSet && m_DeathCameraTarget.Live() is { } target) target.Position = VoduzNetworker.MainPlayer.Object.Position;
        // In this very frame he may have come back already, or the match may have ended.
        if (m_ProgressTime > c_DeathCamDuration && VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer.Killed) Match.ChangeState(EPBPlaySubState.Respawn);
    }

    public override void Exit()
    {
        base.Exit();
        m_DeathCameraTarget.Live()?.Destroy();
        m_DeathCameraTarget = null;
    }
}
