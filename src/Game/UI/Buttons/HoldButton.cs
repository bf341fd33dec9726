using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Buttons;

/// <summary>Asks for a press that lasts. It fires once; the next time needs a new press.</summary>
public sealed class HoldButton : TQBehaviour, IPointerDown, IPointerUp, ISubmit
{
    static readonly EKey[] s_BackKeys = [EKey.Escape, EKey.JoystickButton0 + (int)EPadButton.East];

    [Setting] float m_HoldTime = 0.5f;
    [Setting] EDeltaTime m_TimeMode;

    /// <summary>Escape and the pad's right-hand button hold it, too, unless keys choose controls, as in a pop-up over it.</summary>
    [Setting] bool m_FollowsBackKey;

    bool m_IsPointerDown, m_IsHeldByKey, m_IsHeldByBackKey;
    float m_PointerDownTimer;

    [NotSetting] public Action? OnFinishHoldPress { get; set; }

    /// <summary>0 to 1.</summary>
    public float ProgressRatio => m_HoldTime > 0 ? Math.Min(1, m_PointerDownTimer / m_HoldTime) : 0;

    public void CancelHoldButton()
    {
        m_IsPointerDown = m_IsHeldByKey = m_IsHeldByBackKey = false;
        m_PointerDownTimer = 0;
    }

    void IPointerDown.OnPointerDown(PointerEvent e) => m_IsPointerDown = true;
    void IPointerUp.OnPointerUp(PointerEvent e) => CancelHoldButton();
    void ISubmit.OnSubmit() => m_IsPointerDown = m_IsHeldByKey = true;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_FollowsBackKey) HearBackKey();
        if (m_IsHeldByKey && !World.Get<UserInterface>().Focus.IsPressing) CancelHoldButton();
        if (!m_IsPointerDown) return;
        m_PointerDownTimer += m_TimeMode == EDeltaTime.Scaled ? World.Clock.Delta : World.Clock.RealDelta;
        if (m_PointerDownTimer < m_HoldTime) return;
        CancelHoldButton();
        OnFinishHoldPress?.Invoke();
    }

    void HearBackKey()
    {
        if (World.Loop.TryGet<InputDevices>() is not { } devices) return;
        if (World.Get<UserInterface>().Focus.IsOff && Array.Exists(s_BackKeys, devices.WentDown)) m_IsPointerDown = m_IsHeldByBackKey = true;
        else if (m_IsHeldByBackKey && !Array.Exists(s_BackKeys, devices.IsHeld)) CancelHoldButton();
    }

    protected override void OnDisabled() => CancelHoldButton();
}
