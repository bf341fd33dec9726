using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;
using PawBrawl.UI.Motion;

namespace PawBrawl.UI.Events;

/// <summary>
/// Hands the events of all controls below a root to their owner, and locks them while an animation runs: a press first
/// plays the button's "Click", then reaches the owner. The lock is one for the whole program and stays as long as any
/// lock of the pads is held.
/// </summary>
public sealed partial class RegisterUI : TQObject
{
    const string c_Click = "Click";
    const int c_FramesToUnlock = 2;

    static bool s_LockUIEvents;

    readonly HashSet<ToggleGroup> m_ModifiedGroup = [];
    readonly Registrations<Button> m_RegisteredButtons;
    readonly Registrations<Toggle> m_RegisteredToggles;
    readonly Registrations<InputField> m_RegisteredInputFields;
    readonly Registrations<Slider> m_RegisteredSliders;
    readonly Registrations<Dropdown> m_RegisteredDropDowns;

    Action<Button>? m_OnButtonListener;
    Action<Toggle, bool>? m_OnToggleListener;
    Action<InputField, string>? m_OnInputFieldListener;
    Action<Slider, float>? m_OnSliderListener;
    Action<Dropdown, int>? m_OnDropDownListener;

    public RegisterUI()
    {
        m_RegisteredButtons = new("button", b => { void Hear() => OnButton(b); b.Clicked += Hear; return () => b.Clicked -= Hear; });
        m_RegisteredToggles = new("toggle", t => { void Hear(bool on) => OnToggle(t, on); t.Changed += Hear; return () => t.Changed -= Hear; });
        m_RegisteredInputFields = new("inputfield", f => { void Hear(string text) => Tell(() => m_OnInputFieldListener?.Invoke(f, text)); f.Ended += Hear; return () => f.Ended -= Hear; });
        m_RegisteredSliders = new("slider", s => { void Hear(float value) => Tell(() => m_OnSliderListener?.Invoke(s, value)); s.Changed += Hear; return () => s.Changed -= Hear; });
        m_RegisteredDropDowns = new("dropdown", d => { void Hear(int index) => Tell(() => m_OnDropDownListener?.Invoke(d, index)); d.Changed += Hear; return () => d.Changed -= Hear; });
    }

    public static bool IsLockedUIEvents => s_LockUIEvents;

    /// <summary>Whether pads and keys find a selected button at once.</summary>
    public bool AutoSelectButtonOnRegisterUI { get; set; } = true;

    public void InitializeCallbacks(Action<Button>? onButton, Action<Toggle, bool>? onToggle, Action<InputField, string>? onInputField,
        Action<Slider, float>? onSlider, Action<Dropdown, int>? onDropDown) =>
        (m_OnButtonListener, m_OnToggleListener, m_OnInputFieldListener, m_OnSliderListener, m_OnDropDownListener) = (onButton, onToggle, onInputField, onSlider, onDropDown);

    /// <summary>Listens to every control that is active now.</summary>
    public void RegisterUICallback(SceneObject root, bool logError)
    {
        m_RegisteredButtons.Add(root, logError);
        m_RegisteredToggles.Add(root, logError);
        m_RegisteredInputFields.Add(root, logError);
        m_RegisteredSliders.Add(root, logError);
        m_RegisteredDropDowns.Add(root, logError);
        GamepadNavigator.PushButtons(root, AutoSelectButtonOnRegisterUI);
    }

    public void UnregisterCallback(SceneObject root, bool logError)
    {
        m_RegisteredButtons.Remove(root, logError);
        m_RegisteredToggles.Remove(root, logError);
        m_RegisteredInputFields.Remove(root, logError);
        m_RegisteredSliders.Remove(root, logError);
        m_RegisteredDropDowns.Remove(root, logError);
        GamepadNavigator.RemoveButtons(root, AutoSelectButtonOnRegisterUI);
    }

    /// <summary>Presses the first registered button of that name, if it answers.</summary>
    public void SimulateButtonPress(string buttonName) => m_RegisteredButtons.Find(b => b.Name == buttonName).Live()?.Click();

    /// <summary>The same for the first whose name holds the text.</summary>
    public void SimulateButtonPressC(string buttonName) => m_RegisteredButtons.Find(b => b.Name.Contains(buttonName)).Live()?.Click();

    /// <summary>Plays an animation with all input locked.</summary>
    /// <param name="useDelayFromUnlockInputs">Unlocks two frames after its end, so that nothing reaches a screen that is just leaving.</param>
    public void PlayLockedAnimations(SceneObject? root, string animNameToPlay, bool mirrored, Action? onEndAnimation, bool useDelayFromUnlockInputs)
    {
        LockInputEvents();
        AnimActivator.PlayAnimations(root, animNameToPlay, mirrored, () =>
        {
            if (useDelayFromUnlockInputs) CoroutineManager.DelayFrames(c_FramesToUnlock, UnlockInputEvents, mode: ECoroutinePersistanceMode.Persistent);
            else UnlockInputEvents();
            onEndAnimation?.Invoke();
        });
    }

    public void LockInputEvents()
    {
        GamepadController.Lock();
        LockUIEvents(true);
    }

    public void UnlockInputEvents()
    {
        GamepadController.Unlock();
        UnlockUIEvents();
    }

    public void LockUIEvents(bool disabledToggleGroup)
    {
        s_LockUIEvents = true;
        if (disabledToggleGroup) DisableAllToggleGroup();
    }

    public void UnlockUIEvents()
    {
        s_LockUIEvents = GamepadController.Locked;
        foreach (var group in m_ModifiedGroup)
            if (group) group.Enabled = true;
        m_ModifiedGroup.Clear();
    }

    /// <summary>Lets the owner alone decide over grouped toggles for a while.</summary>
    public void DisableAllToggleGroup()
    {
        foreach (var toggle in m_RegisteredToggles.All)
            if (toggle && toggle.Joined is { } group && group && m_ModifiedGroup.Add(group)) group.Enabled = false;
    }

    public void FireToggleEvent(Toggle toggle, bool onOff)
    {
        toggle.Select();
        // An exception of the owner must not leave the groups switched off.
        try { m_OnToggleListener?.Invoke(toggle, onOff); }
        catch (Exception e) { TQLog.Error(e, toggle); }
        if (toggle.Joined == null || onOff) s_LockUIEvents = true;
        if (toggle && toggle.Object.GetBelow<UI_ToggleAnimActivator>() is { } activator) activator.LaunchToggleAnimation(onOff, false, () => UnlockUIEventForToggle(toggle));
        else UnlockUIEvents();
    }

    public void UnlockUIEventForToggle(Toggle toggle) => UnlockUIEvents();

    void OnButton(Button button)
    {
        if (!s_LockUIEvents) PlayLockedAnimations(button.Object, c_Click, false, () => m_OnButtonListener?.Invoke(button), false);
    }

    void OnToggle(Toggle toggle, bool onOff)
    {
        if (s_LockUIEvents)
        {
            toggle.SetSilently(!onOff);
            return;
        }
        DisableAllToggleGroup();
        FireToggleEvent(toggle, onOff);
    }

    static void Tell(Action listener)
    {
        if (!s_LockUIEvents) listener();
    }
}
