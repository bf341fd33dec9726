using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.UI.Motion;

namespace PawBrawl.UI.Buttons;

/// <summary>
/// A button that is also pressed by a pointer that was put down elsewhere and is let go over it. Waits for its first user.
/// </summary>
public sealed class OverButton : Button, IDrop
{
    const string c_Over = "Over";
    const int c_FramesToForget = 2;

    bool m_IsOver;

    public override void OnPointerEnter(PointerEvent e)
    {
        base.OnPointerEnter(e);
        m_IsOver = true;
        if (IsInteractable) AnimActivator.PlayAnimations(Object, c_Over);
    }

    public override void OnPointerExit(PointerEvent e)
    {
        base.OnPointerExit(e);
        m_IsOver = false;
        CoroutineManager.DelayFrames(c_FramesToForget, () =>
        {
            if (this && !m_IsOver && IsInteractable) AnimActivator.PlayAnimations(Object, c_Over, mirrored: true);
        });
    }

    /// <summary>What began on the button itself is an ordinary click.</summary>
    void IDrop.OnDrop(PointerEvent e)
    {
        if (e.Id >= -1 && !e.BeganOn(Object)) Click();
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        AnimActivator.PlayAnimations(Object, c_Over, mirrored: true, stopImmediatly: true);
    }
}
