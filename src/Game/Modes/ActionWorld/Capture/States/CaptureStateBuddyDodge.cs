/*
 * Sets time to full speed and makes the creature jump; the step then calls FaceVoduz until the
 * navigator reports the jump over, and hands on to VoduzCome.
 */
namespace PawBrawl.Modes.ActionWorld.Capture.States;

/// <summary>The creature jumps out of the way.</summary>
public sealed class CaptureStateBuddyDodge(Capture capture) : CaptureState(capture, ECaptureState.BuddyDodge)
{
    const float c_JumpHeight = 3;

    public override void Enter()
    {
        base.Enter();
        Capture.SetTimeScale(1, immediate: true);
        Buddy.Navigator.Jump(c_JumpHeight);
        MicroState = BuddyDodge;
    }

    void BuddyDodge()
    {
        FaceVoduz();
        if (!Buddy.Navigator.IsJumping()) GoTo(ECaptureState.VoduzCome);
    }
}
