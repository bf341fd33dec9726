using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;
using PawBrawl.UI.Motion;

namespace PawBrawl.App.Panels;

/// <summary>What a tab shows. Its controls are heard only while the tab is chosen.</summary>
public abstract class TabsContentRenderer : StateRenderer
{
    const string c_Animation = "ContentSelect";

    bool m_TabActive;

    /// <summary>Comes and goes without an animation.</summary>
    public bool UseInstantAnim { get; set; }

    public override void Initialize()
    {
        base.Initialize();
        m_TabActive = true;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (m_TabActive) OnContentUnselected();
    }

    /// <summary>For a panel that no strip of tabs opens.</summary>
    public void Open()
    {
        UseInstantAnim = true;
        TQActive = false;
        TQActive = true;
    }

    public override void OnSetTQActive(TQObject affected)
    {
        base.OnSetTQActive(affected);
        if (TQActiveInHierarchy && !m_TabActive) OnContentSelected();
        else if (!TQActiveInHierarchy && m_TabActive) OnContentUnselected();
    }

    /// <summary>The place to fill the panel.</summary>
    protected virtual void OnContentSelected()
    {
        m_TabActive = true;
        if (Root == null) return;
        SetActive(true);
        RegisterUICallback(Root, false);
        GamepadNavigator.PushButtons(Root, true);
        AnimActivator.PlayAnimations(Root, c_Animation, lookInChildren: false, stopImmediatly: UseInstantAnim);
    }

    protected virtual void OnContentUnselected()
    {
        if (Root == null) return;
        m_TabActive = false;
        // Only a selection inside of this content is dropped, not one on the tab itself or elsewhere.
        if (UserInterface.Current is not { Focus.IsChanging: true } && GamepadNavigator.CurrentSelectedButton is { } selected && selected.Object.IsBelow(Root)) GamepadNavigator.ForceUnselectCurrentButton();
        GamepadNavigator.RemoveButtons(Root, true);
        UnregisterUICallback(Root, false);
        AnimActivator.PlayAnimations(Root, c_Animation, mirrored: true, () =>
        {
            // Chosen again meanwhile, it stays.
            if (!m_TabActive) SetActive(false);
        }, lookInChildren: false, stopImmediatly: UseInstantAnim);
    }
}
