using PawBrawl.App.Screens;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Panels;

/// <summary>
/// Drives one panel of a menu: finds its controls below the panel's object, hears them while that is shown, and is updated
/// in each frame. Its own renderers are asked before it.
/// </summary>
public class StateRenderer : StateComp
{
    /// <summary>The state whose interface this is part of.</summary>
    protected GenericAppState? m_ParentState;

    public SceneObject? Root { get; private set; }

    /// <summary>Its object is switched on, whatever those above it are.</summary>
    public bool IsActive => Root != null && Root.Active;

    public override void Initialize()
    {
        base.Initialize();
        m_ParentState = FindTQParent<GenericAppState>(logError: false);
    }

    public override void Shutdown()
    {
        base.Shutdown();
        m_ParentState = null;
    }

    public void SetRoot(SceneObject? root)
    {
        Root = root;
        if (root.IsValid("StateRenderer.Root")) OnSetRoot();
    }

    /// <summary>Shows or hides the panel; its updates go on.</summary>
    public override void SetActive(bool active) => Root.Live()?.SetActive(active);

    public override void Update()
    {
        base.Update();
        if (m_ParentState is { IsTopStateInHierarchy: true }) FrontUpdate(); else BackgroundUpdate();
    }

    /// <summary>The place to look for controls.</summary>
    protected virtual void OnSetRoot() { }
    protected virtual void FrontUpdate() { }
    protected virtual void BackgroundUpdate() { }

    /// <summary>For owners that need it; the machine does not call these two.</summary>
    public virtual void FrontToBack()
    {
        foreach (var renderer in m_StateRenderers) renderer.FrontToBack();
    }

    public virtual void BackToFront()
    {
        foreach (var renderer in m_StateRenderers) renderer.BackToFront();
    }

    /// <summary>Each tells whether it has done something with the event. An override calls the base first.</summary>
    public virtual bool OnUIButton(Button button) => m_StateRenderers.Ask(r => r.OnUIButton(button));
    public virtual bool OnUIToggle(Toggle toggle, bool onOff) => m_StateRenderers.Ask(r => r.OnUIToggle(toggle, onOff));
    public virtual bool OnUIInputField(InputField inputField, string text) => m_StateRenderers.Ask(r => r.OnUIInputField(inputField, text));
    public virtual bool OnUISlider(Slider slider, float value) => m_StateRenderers.Ask(r => r.OnUISlider(slider, value));
    public virtual bool OnUIDropDown(Dropdown dropDown, int index) => m_StateRenderers.Ask(r => r.OnUIDropDown(dropDown, index));

    /// <summary>The component on the object of that name in the panel, or below another object. A miss is logged.</summary>
    protected bool FindComponent<T>(out T comp, string objectName, bool? setActive = null, SceneObject? root = null) where T : class =>
        Finder.FindComponent(out comp, root != null ? root : Root, objectName, setActive);

    protected bool FindGameObject(out SceneObject obj, string objectName, bool? setActive = null, SceneObject? root = null) =>
        Finder.FindGameObject(out obj, root != null ? root : Root, objectName, setActive);

    protected T AddStateRenderer<T>(string rootName, SceneObject? parent = null) where T : StateRenderer, new()
    {
        var root = Finder.FindGameObject(parent != null ? parent : Root, rootName);
        root.IsValid(rootName);
        return AddStateRenderer<T>(root);
    }

    protected void RegisterUICallback(SceneObject root, bool log) => m_ParentState?.RegisterUICallback(root, log);
    protected void UnregisterUICallback(SceneObject root, bool log) => m_ParentState?.UnregisterCallback(root, log);
    protected void SimulateButtonPress(string buttonName) => m_ParentState?.SimulateButtonPress(buttonName);
    protected void SimulateButtonPressC(string buttonName) => m_ParentState?.SimulateButtonPressC(buttonName);
}
