using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Engine.Physics;
using PawBrawl.Modes.ActionWorld.Capture.Hud;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.Modes.ActionWorld.Capture.Games;

/// <summary>
/// Follows the finger that holds it, or a pad's stick, until it touches something or leaves its board; then it is back at its
/// start and has to be taken again.
/// </summary>
public sealed class DraggableItemQTE : TQBehaviour, IPointerDown, IDrag, IDragEnd
{
    const int c_Contacts = 3;

    /// <summary>Units a second, by the stick.</summary>
    const float c_StickSpeed = 240;

    readonly AreaCollider[] m_DetectColliders = new AreaCollider[c_Contacts];
    Vector2 m_StartAnchoredPos, m_BoundsLimits, m_Grip;
    float m_RadiusCollider;
    bool m_IsHeld, m_StickMustRest;

    /// <summary>It has come to its target.</summary>
    [NotSetting] public Action? OnSuccess { get; set; }

    /// <summary>It has touched something else, or left the board.</summary>
    [NotSetting] public Action? OnFail { get; set; }
    [NotSetting] public Action? OnGrabbed { get; set; }
    [NotSetting] public SceneObject? Target { get; set; }

    Area Area => Get<Area>()!;

    /// <summary>From here it starts, now and after each mistake.</summary>
    /// <param name="boundsLimits">Size of the board around its anchor.</param>
    /// <param name="detectionPrecision">How far it may reach beyond the board, as a part of that.</param>
    /// <param name="radius">Units within which it touches.</param>
    public void InitializeDraggableBuddy(Vector2 boundsLimits, float detectionPrecision, float radius)
    {
        m_StartAnchoredPos = Area.AnchoredPosition;
        m_BoundsLimits = (detectionPrecision + 0.5f) * (boundsLimits - Area.Rect.Size);
        m_RadiusCollider = radius;
    }

    /// <summary>It stays as far from the finger as it was taken, so that the finger may lie beside it.</summary>
    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        m_Grip = Area.AnchoredPosition - PlaceOf(e);
        Grab();
    }

    void IDrag.OnDrag(PointerEvent e)
    {
        if (!m_IsHeld) return;
        MoveTo(PlaceOf(e) + m_Grip);
        if (!m_IsHeld) UserInterface.Current!.Pointers.CancelDrag(e.Id);
    }

    void IDragEnd.OnDragEnd(PointerEvent e)
    {
        if (m_IsHeld) Reset(isColliding: false);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var stick = World.Loop.TryGet<InputDevices>()?.PadStick ?? default;
        // After a pop-up the stick must be let go once, so that its last push does not move the item.
        if (!QTEInput.IsPlayed) m_StickMustRest = true;
        else if (stick == Vector2.Zero) m_StickMustRest = false;
        else if (!m_StickMustRest)
        {
            if (!m_IsHeld) Grab();
            MoveTo(Area.AnchoredPosition + stick * c_StickSpeed * World.Clock.RealDelta);
            m_StickMustRest = !m_IsHeld;
        }
    }

    void Grab()
    {
        m_IsHeld = true;
        OnGrabbed?.Invoke();
    }

    /// <summary>Step by step, so that no quick hand gets through a wall.</summary>
    void MoveTo(Vector2 to)
    {
        var from = Area.AnchoredPosition;
        int steps = 1 + (int)(Vector2.Distance(from, to) / m_RadiusCollider);
        for (int i = 1; i <= steps && m_IsHeld; i++)
        {
            Area.AnchoredPosition = Vector2.Lerp(from, to, (float)i / steps);
            Feel();
        }
    }

    void Feel()
    {
        if (AreaCollider.Overlap(Object.Position.XY(), m_RadiusCollider * Area.Canvas!.ScaleFactor, m_DetectColliders) > 0)
        {
            if (m_DetectColliders[0].Object == Target)
            {
                m_IsHeld = false;
                Get<UI_CommonAnimator>()?.PlayMirrored(null);
                OnSuccess?.Invoke();
            }
            else Reset(isColliding: true);
        }
        else if (Vector2.Abs(Area.AnchoredPosition) is var at && (at.X > m_BoundsLimits.X || at.Y > m_BoundsLimits.Y)) Reset(isColliding: true);
    }

    void Reset(bool isColliding)
    {
        m_IsHeld = false;
        Area.AnchoredPosition = m_StartAnchoredPos;
        if (isColliding) OnFail?.Invoke();
        Get<UI_CommonAnimator>()?.Play();
    }

    Vector2 PlaceOf(PointerEvent e) => CanvasUtility.ScreenToCanvasPosition(Area.Parent!, e.Position);
}
