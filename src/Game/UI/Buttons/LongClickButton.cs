using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Buttons;

/// <summary>A button that fires only after it was held for a while; an image fills up meanwhile.</summary>
public class LongClickButton : Button, IPointerClick, ISubmit
{
    [Setting] float m_LongClickDuration = 1;
    [Setting] Image? m_LongClickLoadingImage;
    bool m_IsLongClickCanceled;

    /// <summary>Stands for the key that holds it.</summary>
    PointerEvent? m_Key;

    protected bool IsButtonPressed { get; private set; }

    /// <summary>Seconds held.</summary>
    protected float LongClickTime { get; private set; }

    public override void OnPointerDown(PointerEvent e)
    {
        base.OnPointerDown(e);
        if (LongClickTime >= m_LongClickDuration) SetTime(0);
        IsButtonPressed = true;
        m_IsLongClickCanceled = false;
    }

    public override void OnPointerUp(PointerEvent e)
    {
        base.OnPointerUp(e);
        Cancel();
    }

    public override void OnPointerExit(PointerEvent e)
    {
        base.OnPointerExit(e);
        Cancel();
    }

    /// <summary>A short click does nothing.</summary>
    void IPointerClick.OnPointerClick(PointerEvent e) => OnShortClick();

    protected virtual void OnShortClick() { }

    void ISubmit.OnSubmit()
    {
        if (IsInteractable) OnPointerDown(m_Key = new PointerEvent(-1));
    }

    /// <summary>Letting go of the key is like lifting the pointer.</summary>
    protected void FollowKey()
    {
        if (m_Key == null || World.Get<UserInterface>().Focus.IsPressing) return;
        var key = m_Key;
        m_Key = null;
        OnPointerUp(key);
        OnShortClick();
    }

    protected void SetTime(float time)
    {
        LongClickTime = time;
        if (m_LongClickLoadingImage != null) m_LongClickLoadingImage.FillAmount = time / m_LongClickDuration;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        SetTime(0);
    }

    /// <summary>Letting go of a hidden button is not told; shown again it must not go on by itself.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        IsButtonPressed = m_IsLongClickCanceled = false;
        m_Key = null;
    }

    protected override void OnUpdate()
    {
        FollowKey();
        if (IsInteractable) Hold();
    }

    protected void Hold()
    {
        if (IsButtonPressed)
        {
            SetTime(Math.Min(LongClickTime + World.Clock.Delta, m_LongClickDuration));
            if (LongClickTime < m_LongClickDuration) return;
            IsButtonPressed = false;
            Click();
        }
        else if (m_IsLongClickCanceled)
        {
            SetTime(Math.Max(0, LongClickTime - World.Clock.Delta));
            m_IsLongClickCanceled = LongClickTime > 0;
        }
    }

    void Cancel()
    {
        IsButtonPressed = false;
        if (LongClickTime < m_LongClickDuration) m_IsLongClickCanceled = true;
    }
}
