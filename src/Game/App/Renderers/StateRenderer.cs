using PawBrawl.Engine.Interface;

namespace PawBrawl.App.Renderers;

/// <summary>Fills one panel of a menu and hears its controls while it is shown.</summary>
public class StateRenderer : TQObject
{
    public SceneObject? Root { get; private set; }

    public bool IsActive => Root != null && Root.Active;

    public void SetRoot(SceneObject? root)
    {
        if (!root.IsValid("StateRenderer.Root")) return;
        Root = root;
        OnRootSet();
    }

    protected virtual void OnRootSet() { }

    /// <summary>Each tells whether it has done something with the event.</summary>
    public virtual bool OnUIButton(Button button) => false;
    public virtual bool OnUIToggle(Toggle toggle, bool onOff) => false;
    public virtual bool OnUIInputField(InputField inputField, string text) => false;
    public virtual bool OnUISlider(Slider slider, float value) => false;
    public virtual bool OnUIDropDown(Dropdown dropDown, int index) => false;
}
