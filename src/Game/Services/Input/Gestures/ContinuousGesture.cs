using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Input;

public enum EContinuousGesture { None, StationaryMove, LeftMove, RightMove, UpMove, DownMove, ShortTap, MediumTap, LongTap }

/// <summary>
/// Cuts a drag into steps of equal length, and tells taps by how long they took. Waits for its first user; <c>Uninput</c> knows
/// taps and drags.
/// </summary>
public sealed class ContinuousGesture : GestureBaseComponent
{
    const float c_MediumTapTime = 0.28f, c_LongTapTime = 0.5f, c_Inches = 0.25f, c_Nearly0 = 1e-4f;

    float m_Timer, m_Move = 25;
    bool m_FirstMove;

    /// <summary>Of this frame.</summary>
    public EContinuousGesture Gesture { get; private set; }

    /// <summary>The first step of a drag is this much of the others.</summary>
    public float FirstMoveCoef { get; set; } = 0.5f;

    /// <summary>A step is the screen's height divided by <see cref="HeightSubdivision"/> instead of a quarter inch.</summary>
    public bool ComputeMoveFromHeight { get; set; }
    public int HeightSubdivision { get; set; } = 10;

    /// <summary>Degrees by which directions are turned clockwise.</summary>
    public float Rotation { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        m_Move = Uninput.ScreenDpi * c_Inches;
    }

    public override void Update()
    {
        Gesture = EContinuousGesture.None;
        if (ComputeMoveFromHeight) ComputeMoveFromHeightSubdivision(HeightSubdivision);
        base.Update();
    }

    public void ComputeMoveFromHeightSubdivision(int eltCount) => m_Move = eltCount != 0 ? (int)Visuals.Current.ScreenSize.Y / eltCount : 0;

    public void SetMoveGesture(EContinuousGesture gesture) => (Gesture, m_FirstMove) = (gesture, false);

    public Vector2 RotateDir(Vector2 dir) =>
        dir.Length() > c_Nearly0 ? Vector2.Transform(dir, Matrix3x2.CreateRotation(-Rotation * Angles.ToRadians)) : dir;

    public Vector2 RotatePos(Vector2 pos, Vector2 center) => center + RotateDir(pos - center);

    protected override void OnEnterTouch(Uninput.STouch touch)
    {
        base.OnEnterTouch(touch);
        (m_Timer, m_FirstMove) = (0, true);
    }

    protected override bool OnUpdateTouch(Vector2 dir)
    {
        float step = (m_FirstMove ? FirstMoveCoef : 1) * m_Move;
        var way = RotateDir(dir);
        m_Timer += World.Clock.Delta;
        var move = way.X > step ? EContinuousGesture.RightMove : way.X < -step ? EContinuousGesture.LeftMove
            : way.Y > step ? EContinuousGesture.UpMove : way.Y < -step ? EContinuousGesture.DownMove : EContinuousGesture.None;
        if (move != EContinuousGesture.None)
        {
            SetMoveGesture(move);
            return true;
        }
        if (!m_Stationary) return Gesture is >= EContinuousGesture.LeftMove and <= EContinuousGesture.DownMove;
        (Gesture, m_Stationary) = (EContinuousGesture.StationaryMove, false);
        return false;
    }

    protected override void SetLastPosition(Uninput.STouch touch, Vector2 dir) => m_LastPosition += Uninput.Direction(touch.Position - m_LastPosition) * m_Move;

    protected override void OnLeaveTouch(Vector2 constraintRelativePos)
    {
        if (!m_Moved) Gesture = m_Timer < c_MediumTapTime ? EContinuousGesture.ShortTap : m_Timer < c_LongTapTime ? EContinuousGesture.MediumTap : EContinuousGesture.LongTap;
        base.OnLeaveTouch(RotatePos(constraintRelativePos, new Vector2(0.5f)));
    }
}
