/*
 * Keeps an on/off state that SetOnOff flips, called by code or by a click of the Button on the
 * same object, and picks the icon from it.
 */
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Controls;

/// <summary>A button with two icons that changes between them with each click.</summary>
public sealed class SwapIcon : TQBehaviour
{
    [Setting] Image? m_Image;
    [Setting] Sprite? m_IconOn;
    [Setting] Sprite? m_IconOff;
    [Setting("IsOn")] bool m_IsOn;

    public event Action<bool>? OnIconChanged;

    public bool IsOn => m_IsOn;

    public void SetOnOff()
    {
        m_IsOn = !m_IsOn;
        Show();
        // Told last, so that a listener finds the new state and icon in place.
        OnIconChanged?.Invoke(m_IsOn);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        var button = Get<Button>();
        if (button.IsValid("SwapIcon.btn")) button.Clicked += SetOnOff;
        Show();
    }

    void Show()
    {
        if (m_Image != null) m_Image.Sprite = m_IsOn ? m_IconOn : m_IconOff;
    }
}
