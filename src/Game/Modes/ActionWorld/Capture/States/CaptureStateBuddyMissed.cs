/*
 * Turns the avatar 65 degrees aside, lets him stand, turns him back and goes on to VoduzCome. The
 * three steps share m_CurrentTime, which Update moves on before the step runs and IsOver shortens
 * when a step ends.
 */
using System.Numerics;
using PawBrawl.App.Cameras;

namespace PawBrawl.Modes.ActionWorld.Capture.States;

/// <summary>The swing goes past: its force turns the avatar away, and he comes back to himself.</summary>
public sealed class CaptureStateBuddyMissed(Capture capture) : CaptureState(capture, ECaptureState.BuddyMissed)
{
    const float c_MissEulerRotationY = -65, c_RotationTime = 0.7f, c_WaitTime = 0.5f, c_BackRotationTime = 0.2f, c_Shake = 0.2f;

    Quaternion m_OriginalVoduzRotation;
    float m_CurrentTime;

    public override void Enter()
    {
        base.Enter();
        CameraManager.Shake(c_Shake);
        Capture.UseNet();
        Capture.SetTimeScale(1, immediate: true);
        (m_OriginalVoduzRotation, m_CurrentTime) = (Voduz.Navigator.RigidBody.Rotation, 0);
        MicroState = MS_MissRotation;
    }

    public override void Update()
    {
        m_CurrentTime += World.Clock.Delta;
        base.Update();
    }

    void MS_MissRotation()
    {
        // Turned before IsOver takes the time away: on the last frame the share is 1, so the
        // target is met exactly.
        TurnTo(Angles.ToRotation(0, c_MissEulerRotationY, 0) * m_OriginalVoduzRotation, c_RotationTime);
        if (!IsOver(c_RotationTime)) return;
        Capture.CaptureUI.PlayFailFeedBacks(Capture.TryCount);
        MicroState = MS_Wait;
    }

    void MS_Wait()
    {
        if (IsOver(c_WaitTime)) MicroState = MS_BackToOriginalRotation;
    }

    void MS_BackToOriginalRotation()
    {
        TurnTo(m_OriginalVoduzRotation, c_BackRotationTime);
        if (IsOver(c_BackRotationTime)) GoTo(ECaptureState.VoduzCome);
    }

    /// <summary>
    /// Blends from the present rotation, not from the first one, so the growing share makes the
    /// turn quicker than an even one.
    /// </summary>
    void TurnTo(Quaternion target, float time) =>
        Voduz.Navigator.RigidBody.Rotation = Quaternion.Lerp(Voduz.Navigator.RigidBody.Rotation, target, Math.Min(1, m_CurrentTime / time));

    /// <summary>The next step begins with what is left over.</summary>
    bool IsOver(float time)
    {
        if (m_CurrentTime <= time) return false;
        // A first step of 0.7 seconds that ends at 0.72 leaves 0.02 for the wait.
        m_CurrentTime -= time;
        return true;
    }
}
