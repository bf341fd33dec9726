using System.Numerics;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Buttons;

/// <summary>
/// Follows a press on a button of the match: whose finger it is, whether it slid off, and a key that stands for it. With
/// hold-to-fire it clicks in every frame while held.
/// </summary>
public sealed class TQHoldingButton : TQBehaviour, IPointerDown, IPointerUp, IPointerEnter, IPointerExit, IDrag
{
    [Setting] EKey m_KeyboardShortcut;
    [Setting] Button? m_Button;
    bool m_IsButtonPressed, m_IsKeyboardPressed, m_HasAlreadyBeenOutside, m_ClickStart, m_HasFired;
    int? m_FingerId;

    /// <summary>Sliding off does not end the press.</summary>
    public bool IgnoreInputExit { get; set; }

    public event Action<PointerEvent>? OnHoldStart;
    public event Action? OnHoldUp;
    public event Action? OnClickStart;
    public event Action? OnClickExit;
    public event Action? OnHoldingOutside;

    public bool IsPressed => m_IsButtonPressed || m_IsKeyboardPressed;
    public bool IsHolding => m_IsButtonPressed;
    public bool IsHoldingOutside { get; private set; }
    public bool IsInteractable => m_Button is { } b && b && b.Interactable;

    /// <summary>In pixels; none without a press, or when its finger is gone.</summary>
    public Vector2? PointerPosition
    {
        get
        {
            var devices = World.Get<InputDevices>();
            if (m_FingerId is not { } id) return m_ClickStart ? devices.Mouse : null;
            foreach (var finger in devices.Fingers)
                if (finger.Id == id) return finger.Position;
            return null;
        }
    }

    public void AddListener(Action callback)
    {
        if (m_Button == null) m_Button = Get<Button>();
        if (m_Button != null) m_Button.Clicked += callback;
    }

    public void RemoveListener(Action callback)
    {
        if (m_Button != null) m_Button.Clicked -= callback;
    }

    public void SetInteractable(bool interactable)
    {
        if (m_Button != null) m_Button.Interactable = interactable;
    }

    public void StartHoldingOutside() => IsHoldingOutside = m_HasAlreadyBeenOutside = true;
    public void StopHoldingOutside() => IsHoldingOutside = false;

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        m_IsButtonPressed = m_ClickStart = true;
        m_HasFired = false;
        m_FingerId ??= e.Id >= 0 ? e.Id : null;
        OnHoldStart?.Invoke(e);
        OnClickStart?.Invoke();
    }

    void IPointerUp.OnPointerUp(PointerEvent e)
    {
        m_FingerId = null;
        m_ClickStart = m_IsButtonPressed = false;
        // The button clicks by itself when it is released where it was pressed. That click is swallowed if holding has already fired.
        if (m_HasFired) e.Spend();
        else if (!MainSave.GameplayHoldToFire && (IsHoldingOutside || e.IsDragging)) m_Button.Live()?.Click();
        if (MainSave.GameplayHoldToFire ? !IsHoldingOutside && !m_HasAlreadyBeenOutside : IsHoldingOutside || !m_HasAlreadyBeenOutside) OnHoldUp?.Invoke();
        IsHoldingOutside = m_HasAlreadyBeenOutside = false;
    }

    /// <summary>A finger that wanders keeps its press, whatever around the button can be dragged.</summary>
    void IDrag.OnDrag(PointerEvent e) { }

    void IPointerEnter.OnPointerEnter(PointerEvent e)
    {
        if (m_ClickStart) IsHoldingOutside = false;
    }

    void IPointerExit.OnPointerExit(PointerEvent e)
    {
        if (!m_ClickStart) return;
        StartHoldingOutside();
        if (IgnoreInputExit) return;
        m_IsButtonPressed = false;
        OnClickExit?.Invoke();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_Button == null) m_Button = Get<Button>();
    }

    /// <summary>Letting go of a hidden button is not told; shown again it must not fire by itself.</summary>
    protected override void OnDisabled()
    {
        m_FingerId = null;
        m_IsButtonPressed = m_IsKeyboardPressed = m_ClickStart = IsHoldingOutside = m_HasAlreadyBeenOutside = false;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        m_IsKeyboardPressed = World.Loop.TryGet<InputDevices>()?.IsHeld(m_KeyboardShortcut) == true;
        if (IsHoldingOutside) OnHoldingOutside?.Invoke();
        if (MainSave.GameplayHoldToFire && IsPressed) m_HasFired |= m_Button.Live()?.Click() == true;
    }
}
