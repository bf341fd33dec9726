/*
 * Plays the hit of the net with a short camera bump. Enter spends the net, keeps the camera
 * distance and starts WaitForNet; OnNetTouchBuddy then chooses BuddyAttack for a creature that
 * cannot be caught, or shows the lost life and chooses BuddyReact. The bump runs beside this as
 * the MicroState and decides nothing.
 */
using PawBrawl.Match.Walking;

namespace PawBrawl.Modes.ActionWorld.Capture.States;

/// <summary>The net comes down on the creature. One that it cannot hold strikes back, any other runs.</summary>
public sealed class CaptureStateBuddyTouched(Capture capture) : CaptureState(capture, ECaptureState.BuddyTouched)
{
    const float c_CameraBumpTime = 0.9f, c_CameraBumpDistance = 1.3f, c_ColorTime = 0.25f;

    /// <summary>Of a swing at one that strikes back, and of one in a game that was won.</summary>
    const float c_LongSwing = 2, c_Swings = 0.5f;

    float m_TimeCameraBump, m_OriginalCameraDistance;

    public override void Enter()
    {
        base.Enter();
        Capture.UseNet();
        Capture.SetTimeScale(1, immediate: true);
        (m_TimeCameraBump, m_OriginalCameraDistance) = (0, Capture.CameraDistance);
        Capture.FocusCameraOnBuddy();
        MicroState = UpdateCameraBump;
        // Where the wait for the net cannot begin, the state goes straight on to BuddyReact,
        // without effect or life bar.
        if (!WaitForNet(Capture.IsImpossible ? c_LongSwing : c_Swings)) GoTo(ECaptureState.BuddyReact);
    }

    public override void Exit()
    {
        base.Exit();
        // The state may be left in the middle of the bump, so the distance is put back here.
        Capture.CameraDistance = m_OriginalCameraDistance;
        Capture.FocusCameraOnCenter();
    }

    protected override void OnNetTouchBuddy()
    {
        if (Capture.IsImpossible)
        {
            GoTo(ECaptureState.BuddyAttack);
            return;
        }
        if (GetAppropriateFX() is { } effect) CreateFX(effect);
        Capture.CaptureUI.LifeBar.ChangeColorFactorLastLifeBar(c_ColorTime);
        Capture.CaptureUI.LifeBar.RefreshLifeBar(reduceLifeOverTime: true);
        GoTo(ECaptureState.BuddyReact);
    }

    /// <summary>In and out again.</summary>
    void UpdateCameraBump()
    {
        m_TimeCameraBump += World.Clock.Delta;
        // Half a sine wave: 1.3 nearer at 0.45 seconds, back at the old distance at 0.9, and held
        // there by the Min.
        Capture.CameraDistance = m_OriginalCameraDistance - c_CameraBumpDistance * MathF.Sin(MathF.PI * Math.Min(m_TimeCameraBump / c_CameraBumpTime, 1));
    }

    string? GetAppropriateFX()
    {
        var place = AWPosInfo.Detect(Buddy.Object.Position);
        // Water is asked for first, so a place that counts as both water and ground gets the
        // splash.
        if (place.IsWater || place.IsShallowWater || place.IsDeepWater) return "FX/BuddyTouchWaterFX";
        if (place.IsAerial) return null;
        if (place.IsGround) return "FX/BuddyTouchGroundFX";
        TQLog.Info("No VFX finded for selected situation. Please verify the path.");
        return null;
    }
}
