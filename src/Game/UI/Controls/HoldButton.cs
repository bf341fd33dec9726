using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Controls;

/// <summary>Asks for a press that lasts. It fires once; the next time needs a new press.</summary>
public sealed class HoldButton : TQBehaviour, IPointerDown, IPointerUp, ISubmit
{
    [Setting] float m_HoldTime = 0.5f;
    [Setting] EDeltaTime m_TimeMode;
    bool m_IsPointerDown, m_IsHeldByKey;
    float m_PointerDownTimer;

    [NotSetting] public Action? OnFinishHoldPress { get; set; }

    /// <summary>0 to 1.</summary>
    public float ProgressRatio => m_HoldTime > 0 ? Math.Min(1, m_PointerDownTimer / m_HoldTime) : 0;

    public void CancelHoldButton()
    {
        m_IsPointerDown = m_IsHeldByKey = false;
        m_PointerDownTimer = 0;
    }

    void IPointerDown.OnPointerDown(PointerEvent e) => m_IsPointerDown = true;
    void IPointerUp.OnPointerUp(PointerEvent e) => CancelHoldButton();
    void ISubmit.OnSubmit() => m_IsPointerDown = m_IsHeldByKey = true;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_IsHeldByKey && !World.Get<UserInterface>().Focus.IsPressing) CancelHoldButton();
        if (!m_IsPointerDown) return;
        m_PointerDownTimer += m_TimeMode == EDeltaTime.Scaled ? World.Clock.Delta : World.Clock.RealDelta;
        if (m_PointerDownTimer < m_HoldTime) return;
        CancelHoldButton();
        OnFinishHoldPress?.Invoke();
    }

    protected override void OnDisabled() => CancelHoldButton();
}
