using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Buttons;

/// <summary>Tells a short tap from a long hold: the tap raises <see cref="OnDefaultClick"/>, the hold clicks the button.</summary>
public sealed class LongClickThresholdButton : LongClickButton
{
    [Setting] float m_ThresholdClickDuration = 0.2f;
    float m_DefaultClickTime;
    bool m_IsPressed, m_IsLongClick;
    bool m_IsLongClickEnabled = true;
    PointerEvent? m_Event;

    [NotSetting] public Action? OnDefaultClick { get; set; }

    public void EnableLongClickInteraction(bool enable) => m_IsLongClickEnabled = enable;

    public override void OnPointerDown(PointerEvent e)
    {
        m_DefaultClickTime = 0;
        m_Event = e;
        m_IsPressed = true;
        m_IsLongClick = false;
    }

    public override void OnPointerUp(PointerEvent e)
    {
        if (m_IsLongClick)
        {
            SetTime(0);
            base.OnPointerUp(e);
        }
        else m_IsPressed = false;
    }

    protected override void OnShortClick()
    {
        if (!m_IsLongClick) OnDefaultClick?.Invoke();
        m_IsLongClick = false;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        m_IsPressed = m_IsLongClick = false;
    }

    protected override void OnUpdate()
    {
        FollowKey();
        if (m_IsLongClick) base.OnUpdate();
        else if (IsInteractable && m_IsPressed) Wait();
        else m_DefaultClickTime = 0;
    }

    void Wait()
    {
        m_DefaultClickTime += World.Clock.Delta;
        if (m_DefaultClickTime <= m_ThresholdClickDuration || !m_IsLongClickEnabled || m_Event == null) return;
        base.OnPointerDown(m_Event);
        m_IsLongClick = true;
        m_IsPressed = false;
        m_Event = null;
        m_DefaultClickTime = 0;
    }
}
