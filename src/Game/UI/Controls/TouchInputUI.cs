using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Controls;

/// <summary>
/// Turns a press on its area into a beginning, moves (of the mouse only) and an end, following one finger at a time. Waits for
/// its first user.
/// </summary>
public sealed class TouchInputUI : TQBehaviour, IPointerDown, IPointerExit
{
    int? m_CurrentTouchFingerID;
    bool m_Holding, m_Activated = true;

    [NotSetting] public Action? OnTouchStart { get; set; }
    [NotSetting] public Action? OnTouchMove { get; set; }
    [NotSetting] public Action? OnTouchEnd { get; set; }

    public bool IsActiveInput => m_Activated;

    public void SetActiveInput(bool active) => m_Activated = active;

    public void FireEvent(Action? callback)
    {
        if (m_Activated) callback?.Invoke();
    }

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (m_CurrentTouchFingerID != null || !m_Activated) return;
        if (e.Id >= 0) m_CurrentTouchFingerID = e.Id;
        else m_Holding = true;
        FireEvent(OnTouchStart);
    }

    void IPointerExit.OnPointerExit(PointerEvent e)
    {
        if (m_CurrentTouchFingerID != null || m_Holding) FireEvent(OnTouchEnd);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var devices = World.Get<InputDevices>();
        if (m_CurrentTouchFingerID is { } id && HasLeft(devices, id))
        {
            m_CurrentTouchFingerID = null;
            FireEvent(OnTouchEnd);
        }
        else if (m_Holding && devices.WentUp(EKey.Mouse0))
        {
            m_Holding = false;
            FireEvent(OnTouchEnd);
        }
        else if (m_Holding) FireEvent(OnTouchMove);
    }

    /// <summary>Lifted, or taken away by the device: nobody would hear of it again.</summary>
    static bool HasLeft(InputDevices devices, int id)
    {
        foreach (var finger in devices.Fingers)
            if (finger.Id == id) return finger.Phase is ETouchPhase.Ended or ETouchPhase.Canceled;
        return true;
    }
}
