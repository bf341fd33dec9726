using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Input;

/// <summary>What a second finger in the same zone does: nothing, make the component deaf until all are lifted, or take over.</summary>
public enum ESecondTouchBehaviour { None, Invalidate, Override }

/// <summary>
/// Follows one finger that began inside a zone of the screen. Waits for its first user; <c>Uninput</c> knows taps and drags.
/// </summary>
public abstract class GestureBaseComponent : UninputComponent
{
    bool m_Valid = true;
    protected Vector2 m_LastPosition, m_LastGesturePos;
    protected bool m_Moved, m_Stationary;
    protected int m_FingerId = -1;

    /// <summary>Parts of the screen, 0 to 1 from its lower left corner.</summary>
    public Rect ConstraintZone { get; set; } = new(0, 0, 1, 1);

    /// <summary>A finger that has left the zone is not followed.</summary>
    public bool ConstraintTouchUpdate { get; set; }

    public ESecondTouchBehaviour SecondTouchBehaviour { get; set; }

    /// <summary>Where the finger was lifted, as a part of the zone.</summary>
    public Vector2 LastGesturePos => m_LastGesturePos;

    /// <summary>Ignores everything until all fingers are lifted.</summary>
    public void InvalidateTouch() => m_Valid = false;

    public override void Update()
    {
        base.Update();
        if (Uninput.TouchCount == 0 && !m_Valid) (m_Valid, m_FingerId) = (true, -1);
        if (Uninput.TouchCount == 0 || !m_Valid) return;
        foreach (ref readonly var touch in Uninput.Touches)
        {
            bool isMine = touch.FingerID == m_FingerId;
            switch (touch.Phase)
            {
                case Uninput.EPhase.Began when IsInZone(touch.RelativePosition):
                    if (m_FingerId < 0 || SecondTouchBehaviour == ESecondTouchBehaviour.Override) OnEnterTouch(touch);
                    else if (SecondTouchBehaviour == ESecondTouchBehaviour.Invalidate) m_Valid = false;
                    break;
                case Uninput.EPhase.Stationary or Uninput.EPhase.Moved when isMine && (!ConstraintTouchUpdate || IsInZone(touch.RelativePosition)): Follow(touch); break;
                case Uninput.EPhase.Leave when isMine: OnLeaveTouch((touch.RelativePosition - new Vector2(ConstraintZone.X, ConstraintZone.Y)) / new Vector2(ConstraintZone.Width, ConstraintZone.Height)); break;
                case Uninput.EPhase.Invalid when isMine: m_Valid = false; break;
            }
        }
    }

    protected virtual void OnEnterTouch(Uninput.STouch touch)
    {
        if (m_FingerId >= 0) OnLeaveTouch(Vector2.Zero);
        (m_Valid, m_Moved, m_Stationary, m_LastPosition, m_FingerId) = (true, false, false, touch.Position, touch.FingerID);
    }

    /// <summary>Whether the way since the last position was used up.</summary>
    protected virtual bool OnUpdateTouch(Vector2 dir) => false;

    protected virtual void SetLastPosition(Uninput.STouch touch, Vector2 dir) => m_LastPosition = touch.Position;

    protected virtual void OnLeaveTouch(Vector2 constraintRelativePos) => (m_FingerId, m_LastGesturePos) = (-1, constraintRelativePos);

    void Follow(Uninput.STouch touch)
    {
        var dir = touch.Position - m_LastPosition;
        if (!OnUpdateTouch(dir)) return;
        m_Moved = m_Stationary = true;
        SetLastPosition(touch, dir);
    }

    /// <summary>Its edges belong to it; it may be given with a negative size.</summary>
    bool IsInZone(Vector2 p)
    {
        var z = ConstraintZone;
        return Between(p.X, z.X, z.X + z.Width) && Between(p.Y, z.Y, z.Y + z.Height);

        static bool Between(float v, float a, float b) => v >= Math.Min(a, b) && v <= Math.Max(a, b);
    }
}
