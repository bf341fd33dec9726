/*
 * Keeps one list of buttons gathered from the objects handed in. The static methods pass an object
 * to the instance that was initialized last, and do nothing without one or for null.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Screens;

namespace PawBrawl.Services.Input;

/// <summary>The buttons that keys and pads move between, in the order in which screens brought them.</summary>
public sealed class GamepadNavigator : TQObject
{
    static GamepadNavigator? s_Instance;

    readonly List<Button> m_Buttons = [];

    public IReadOnlyList<Button> Buttons => m_Buttons;

    public static void PushButtons(SceneObject? obj, bool selectButton) { if (obj != null) s_Instance?.PushButtonsInternal(obj); }

    public static void RemoveButtons(SceneObject? obj, bool selectButton) { if (obj != null) s_Instance?.RemoveButtonsInternal(obj); }

    public override void Initialize()
    {
        base.Initialize();
        s_Instance = this;
    }

    void PushButtonsInternal(SceneObject obj)
    {
        m_Buttons.RemoveAll(b => !b);
        // Inactive buttons are taken too, and one already listed keeps its place.
        foreach (var button in obj.GetAll<Button>(includeInactive: true))
            if (!m_Buttons.Contains(button) && button.Get<IgnoreGamepadNavigator>() == null) m_Buttons.Add(button);
    }

    void RemoveButtonsInternal(SceneObject obj)
    {
        // Looks among inactive buttons as well, so those hidden since the push leave too.
        var leaving = obj.GetAll<Button>(includeInactive: true);
        m_Buttons.RemoveAll(b => !b || leaving.Contains(b));
    }
}
