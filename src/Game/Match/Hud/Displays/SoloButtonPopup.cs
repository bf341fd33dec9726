using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>A pop-up with one button. Waits for its first user.</summary>
public sealed class SoloButtonPopup : TQBehaviour
{
    [Setting] Button? m_Button;

    public event Action? OnButtonClicked;

    public void OnButtonClick() => OnButtonClicked?.Invoke();

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_Button != null) m_Button.Clicked += OnButtonClick;
        else TQLog.Error("Button is not referenced on SoloButtonPopup");
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_Button != null) m_Button.Clicked -= OnButtonClick;
    }
}
