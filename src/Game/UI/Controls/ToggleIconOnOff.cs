using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Controls;

/// <summary>Swaps a toggle's icons, and lets it rest for a moment after each change. Waits for its first user.</summary>
public sealed class ToggleIconOnOff : TQBehaviour
{
    [Setting] Toggle? m_Toggle;
    [Setting] SceneObject? m_OnIcon;
    [Setting] SceneObject? m_OffIcon;
    [Setting] float m_LockDuration = 0.2f;

    protected override void OnCreate()
    {
        base.OnCreate();
        if (!m_Toggle.IsValid("Toggle")) return;
        m_Toggle.Changed += Apply;
        Apply(m_Toggle.IsOn);
    }

    void Apply(bool isOn)
    {
        if (m_OnIcon != null) m_OnIcon.SetActive(isOn);
        if (m_OffIcon != null) m_OffIcon.SetActive(!isOn);
        m_Toggle!.Interactable = false;
        // Also in a paused game, and when the scene changes meanwhile.
        CoroutineManager.DelayRealtime(m_LockDuration, () => { if (m_Toggle != null) m_Toggle.Interactable = true; }, mode: ECoroutinePersistanceMode.Persistent);
    }
}
