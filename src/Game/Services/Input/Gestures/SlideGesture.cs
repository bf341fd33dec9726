using System.Numerics;

namespace PawBrawl.Services.Input;

public enum ESlideGesture { None, Move, StationaryMove, Leave }

/// <summary>Tells in each frame how far the finger slid. Waits for its first user; <c>Uninput</c> knows taps and drags.</summary>
public sealed class SlideGesture : GestureBaseComponent
{
    const float c_Still = 1e-4f;

    /// <summary>Of this frame.</summary>
    public ESlideGesture Gesture { get; private set; }

    /// <summary>Pixels.</summary>
    public Vector2 Direction { get; private set; }

    public Vector2 LastPostion => m_LastPosition;

    public override void Update()
    {
        Gesture = ESlideGesture.None;
        base.Update();
    }

    protected override bool OnUpdateTouch(Vector2 dir)
    {
        Direction = dir;
        Gesture = dir.LengthSquared() > c_Still ? ESlideGesture.Move : ESlideGesture.StationaryMove;
        return true;
    }

    protected override void OnLeaveTouch(Vector2 constraintRelativePos)
    {
        base.OnLeaveTouch(constraintRelativePos);
        Gesture = ESlideGesture.Leave;
    }
}
