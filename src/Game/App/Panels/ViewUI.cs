using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Panels;

/// <summary>One toggle that swaps two sets of objects.</summary>
public sealed class ViewUI : BaseUI
{
    [Setting] bool m_ToggleOnAtStart;
    [Setting] SceneObject[] m_ToActivateOnToggle = [];
    [Setting] SceneObject[] m_ComplementaryList = [];
    Toggle m_Toggle = null!;

    public void Toggle(bool onOff)
    {
        ActivateArray(onOff, m_ToActivateOnToggle);
        ActivateArray(!onOff, m_ComplementaryList);
    }

    public static void ActivateArray(bool active, SceneObject[] objects)
    {
        foreach (var o in objects) SetActive(o, active);
    }

    protected override void FindComponents()
    {
        base.FindComponents();
        FindComponent(out m_Toggle, "Toggle");
    }

    protected override void OnStart()
    {
        base.OnStart();
        Toggle(m_ToggleOnAtStart);
        if (m_Toggle != null) m_Toggle.IsOn = m_ToggleOnAtStart;
    }

    protected override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        if (!toggle.Name.Contains("Toggle")) return false;
        Toggle(toggle.IsOn);
        return true;
    }
}
