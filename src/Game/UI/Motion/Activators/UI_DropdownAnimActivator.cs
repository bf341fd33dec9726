using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.UI.Motion;

/// <summary>Plays a drop-down's click animation and sound. Waits for its first user.</summary>
public sealed class UI_DropdownAnimActivator : AnimActivator, IPointerClick
{
    [Setting] Dropdown? m_Dropdown;

    void IPointerClick.OnPointerClick(PointerEvent e)
    {
        if (m_Dropdown != null) this.PlayClick();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        if (m_Dropdown == null) m_Dropdown = Object.GetBelow<Dropdown>();
    }
}
