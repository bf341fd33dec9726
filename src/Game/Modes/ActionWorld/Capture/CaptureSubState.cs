using PawBrawl.Match.Fighters;
using PawBrawl.Modes.ActionWorld.Exploration;

namespace PawBrawl.Modes.ActionWorld.Capture;

/// <summary>Catching a wild buddy. A second one is left alone meanwhile.</summary>
public sealed class CaptureSubState(ActionWorldPlayState playState) : AWSubState(playState, EActionWorldSubState.Capture)
{
    public SceneObject? BuddyToCapture { get; private set; }

    public void StartCapture(SceneObject buddy)
    {
        if (BuddyToCapture != null) return;
        BuddyToCapture = buddy;
        ChangeTo(EActionWorldSubState.Capture);
    }

    public void StopCapture() => ChangeTo(EActionWorldSubState.Exploration);

    public override void Enter()
    {
        PlayMusic(EFmodEvent.BackgroundMusic_CaptureMusic1);
        base.Enter();
        if (BuddyToCapture != null) VoduzManager.Player.Live()?.StartCapture();
        else TQLog.Error("BuddyToCapture is null, please use CaptureSubState.StartCapture() to start the capture");
    }

    public override void Exit()
    {
        PlayMusic(EFmodEvent.BackgroundMusic_ActionWorldMusic1);
        base.Exit();
        BuddyToCapture = null;
    }
}
