using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Motion;

/// <summary>Plays animations when the object is selected, and when the selection moves on.</summary>
public sealed class UI_SelectedAnimActivator : AnimActivator, ISelected, IDeselected
{
    [Setting] bool m_MirrorAnimWhenUnselected = true;
    [Setting] bool m_TurnTextBold;

    public static string OnEventName => "_SELECTED";
    public static string OffEventName => "_UNSELECTED";
    public static string EventName(bool selected) => selected ? OnEventName : OffEventName;

    void ISelected.OnSelected() => StartAnim(true);
    void IDeselected.OnDeselected() => StartAnim(false);

    public void StartAnim(bool selected)
    {
        PlayAnimations(m_MirrorAnimWhenUnselected && !selected, EventName(selected), null, false);
        if (m_TurnTextBold) Object.SetTextsBold(selected);
    }
}
