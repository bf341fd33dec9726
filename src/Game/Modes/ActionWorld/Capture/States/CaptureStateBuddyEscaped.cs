/*
 * Plays the end of a lost capture on one clock: Enter starts the jump, BuddyDodge makes the
 * creature vanish after 0.3 seconds, and WaitForEnd closes the capture after 2. Both limits count
 * from Enter, since m_Time is not set back between the steps. No other state is chosen here;
 * StopCapture ends it all.
 */
using PawBrawl.App.Cameras;
using PawBrawl.Match.Announcements;
using PawBrawl.Match.Hud.Displays;

namespace PawBrawl.Modes.ActionWorld.Capture.States;

/// <summary>The creature jumps and is gone.</summary>
public sealed class CaptureStateBuddyEscaped(Capture capture) : CaptureState(capture, ECaptureState.BuddyEscaped)
{
    const string c_PathEscaped = "Capture/Escaped", c_Sad = "SadEmote", c_EndEmote = "CancelEmote";
    const float c_DiseapearTime = 0.3f, c_StopTime = 2, c_JumpHeight = 3, c_Shake = 0.2f, c_NoticeTime = 4.5f;

    float m_Time;

    public override void Enter()
    {
        base.Enter();
        CameraManager.Shake(c_Shake);
        Capture.FadeOutUI();
        m_Time = 0;
        Capture.SetTimeScale(1, immediate: true);
        Buddy.Navigator.Jump(c_JumpHeight);
        Voduz.Animator.Live()?.SetBool(c_Swing, false);
        Capture.CreateFX(c_PathEscaped, default);
        Play(EFmodEvent.Capture_BuddyEscaped1);
        MicroState = BuddyDodge;
    }

    public override void Update()
    {
        m_Time += World.Clock.Delta;
        base.Update();
    }

    void BuddyDodge()
    {
        FaceVoduz();
        if (m_Time <= c_DiseapearTime) return;
        CreateFX("FX/CaptureFXEscaped");
        // A scale of zero hides the creature, while its object lives on until WaitForEnd destroys
        // it.
        Buddy.Object.LocalScale = default;
        Voduz.Animator.Live()?.SetTrigger(c_Sad);
        if (Capture.IsImpossible) UIAnnouncementManager.DisplayAnnouncement(EAnnouncementType.Normal, Localization.GetLocalizedText("NetNotAdapted"), c_NoticeTime);
        else Capture.CaptureUI.PlayFailFeedBacks(Capture.TryCount);
        MicroState = WaitForEnd;
    }

    void WaitForEnd()
    {
        if (m_Time <= c_StopTime) return;
        // Cleared first, so that this step cannot run again and stop the capture twice.
        MicroState = null;
        Voduz.Animator.Live()?.SetTrigger(c_EndEmote);
        Capture.StopCapture();
        Buddy.Object.Destroy();
    }
}
