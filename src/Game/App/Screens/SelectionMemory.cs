using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Services.Input;

namespace PawBrawl.App.Screens;

/// <summary>Whoever comes back to a screen by keys or pad stands on the control from which he left it.</summary>
sealed class SelectionMemory
{
    string? m_Name;

    /// <summary>Among those of the same name, as in lists.</summary>
    int m_Number;

    static Focus? Focus => UserInterface.Current?.Focus;

    /// <summary>To be called while the screen still has the selection.</summary>
    public void Keep(SceneObject? screen)
    {
        m_Name = null;
        if (Focus is not { IsVisible: true, Selected: { } selected } || Controls(screen, selected.Name).FindIndex(c => c.Object == selected) is not (>= 0 and var number)) return;
        (m_Name, m_Number) = (selected.Name, number);
    }

    public void Restore(SceneObject? screen)
    {
        if (m_Name == null || Focus is not { IsVisible: true }) return;
        if (Controls(screen, m_Name).ElementAtOrDefault(m_Number) is { } control) GamepadNavigator.CurrentSelectedButton = control;
    }

    static List<Control> Controls(SceneObject? screen, string name) => screen.Live()?.GetAll<Control>().FindAll(c => c.Name == name) ?? [];
}
