using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Engine.Interface;

public class Button : Control, IPointerClick, ISubmit
{
    /// <summary>Escape and the pad's right-hand button press it, as long as it lies open.</summary>
    public bool LeadsBack { get; set; }

    /// <summary>Pressed and released by pointer, key or pad, or from code.</summary>
    public event Action? Clicked;

    /// <summary>Does what a click does, if it answers at all. Returns whether it did.</summary>
    public bool Click()
    {
        if (!IsInteractable) return false;
        Clicked?.Invoke();
        return true;
    }

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (e.Id < -1) return;
        TellPressing();
        Click();
    }

    void ISubmit.OnSubmit()
    {
        TellPressing();
        if (!IsInteractable) return;
        Flash();
        Click();
    }
}
