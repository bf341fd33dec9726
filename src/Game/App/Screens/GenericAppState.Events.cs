using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Events;

namespace PawBrawl.App.Screens;

public abstract partial class GenericAppState
{
    readonly List<StateRenderer> m_StateRenderers = [];

    /// <summary>The state is covered, closing, locked or fading; events of its controls are dropped.</summary>
    public bool IsUnsafeUIEvent => !IsTopStateInHierarchy || IsOver() || RegisterUI.IsLockedUIEvents || BlackFader.IsFading;

    /// <summary>
    /// Each tells whether the event was dealt with. The state's renderers come first, in the order in which they were added;
    /// an override calls the base and stops when that answers true.
    /// </summary>
    protected virtual bool OnUIButton(Button button) => m_StateRenderers.Ask(r => r.OnUIButton(button));
    protected virtual bool OnUIToggle(Toggle toggle, bool onOff) => m_StateRenderers.Ask(r => r.OnUIToggle(toggle, onOff));
    protected virtual bool OnUIInputField(InputField inputField, string text) => m_StateRenderers.Ask(r => r.OnUIInputField(inputField, text));
    protected virtual bool OnUISlider(Slider slider, float value) => m_StateRenderers.Ask(r => r.OnUISlider(slider, value));
    protected virtual bool OnUIDropDown(Dropdown dropDown, int index) => m_StateRenderers.Ask(r => r.OnUIDropDown(dropDown, index));

    /// <summary>For objects that join the interface later.</summary>
    public void RegisterUICallback(SceneObject root, bool log) => m_RegisterUI?.RegisterUICallback(root, log);
    public void UnregisterCallback(SceneObject root, bool log) => m_RegisterUI?.UnregisterCallback(root, log);

    /// <summary>Presses a button by its exact name, or by a part of it.</summary>
    public void SimulateButtonPress(string buttonName) => m_RegisterUI?.SimulateButtonPress(buttonName);
    public void SimulateButtonPressC(string buttonName) => m_RegisterUI?.SimulateButtonPressC(buttonName);

    public void LockInputEvents() => m_RegisterUI?.LockInputEvents();
    public void UnlockInputEvents() => m_RegisterUI?.UnlockInputEvents();

    public T AddStateComp<T>() where T : TQObject, new() => AddTQComponent<T>();

    /// <summary>A renderer for the object of that name below the root, or for the root itself without a name.</summary>
    public T AddStateRenderer<T>(SceneObject? rndRoot, string rootName = "") where T : StateRenderer, new() => m_StateRenderers.Add<T>(this, rndRoot, rootName);
    public void RemoveStateRenderer(StateRenderer renderer) => m_StateRenderers.Remove(this, renderer);
    public void RemoveStateRenderer<T>(ref T? renderer) where T : StateRenderer => m_StateRenderers.Remove(this, ref renderer);
    public void RemoveStateRenderers() => m_StateRenderers.Clear(this);
}
