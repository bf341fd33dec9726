using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.UI.Layout;

namespace MetaGames.Garden;

/// <summary>Hears when a finger has been drawn over most of the screen's width. Waits for its first user.</summary>
public sealed class Swiper : TQBehaviour, IPointerDown, IDragBegin, IDrag, IPointerUp
{
    /// <summary>A part of the screen's width.</summary>
    const float c_SwipeDistanceValidation = 0.6f;

    Vector2 m_ClickOrigin, m_DeltaClick;
    bool m_Swiping, m_LeftActivated = true, m_RightActivated = true;
    float m_ScreenValidationDistance;

    [NotSetting] public Action? OnSwipeLeft { get; set; }
    [NotSetting] public Action? OnSwipeRight { get; set; }

    /// <summary>How far it was drawn, in units of the canvas.</summary>
    public Vector2 SwipeProgress => m_Swiping ? m_DeltaClick : Vector2.Zero;

    public void SetActiveSwipeSide(bool left, bool right) => (m_LeftActivated, m_RightActivated) = (left, right);

    void IPointerDown.OnPointerDown(PointerEvent e) => (m_Swiping, m_ClickOrigin, m_DeltaClick) = (true, ToCanvas(e.Position), Vector2.Zero);

    void IDragBegin.OnDragBegin(PointerEvent e) { }

    void IDrag.OnDrag(PointerEvent e)
    {
        if (!m_Swiping) return;
        m_DeltaClick = ToCanvas(e.Position) - m_ClickOrigin;
        m_ScreenValidationDistance = (ToCanvas(new(World.Get<UserInterface>().ScreenSize.X, 0)).X - ToCanvas(Vector2.Zero).X) * c_SwipeDistanceValidation;
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        // Without any movement the distance is 0, which is no swipe.
        if (m_RightActivated && m_DeltaClick.X > m_ScreenValidationDistance) OnSwipeRight?.Invoke();
        if (m_LeftActivated && m_DeltaClick.X < -m_ScreenValidationDistance) OnSwipeLeft?.Invoke();
        (m_Swiping, m_ScreenValidationDistance) = (false, 0);
    }

    Vector2 ToCanvas(Vector2 pixels) => CanvasUtility.ScreenToCanvasPosition(Get<Area>()!, pixels);
}
