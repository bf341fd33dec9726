using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Events;

namespace PawBrawl.App.Panels;

/// <summary>
/// Base of interface objects that look after themselves: cards, displays, the interface of a scene. Its controls' events go
/// to its renderers, the first one shown first, until one has done something with them.
/// </summary>
public abstract class BaseUI : TQBehaviour
{
    readonly List<StateRenderer> m_StateRenderers = [];

    /// <summary>Outlives the interface: whoever has locked input through it can still unlock it.</summary>
    RegisterUI? m_RegisterUI;

    /// <summary>Controls are locked or the screen is fading; their events are dropped.</summary>
    public bool IsUnsafeUIEvent => RegisterUI.IsLockedUIEvents || BlackFader.IsFading;

    /// <summary>Looks up the interface's parts; its controls are registered already.</summary>
    protected virtual void FindComponents() { }

    /// <summary>Each tells whether the event was dealt with.</summary>
    protected virtual bool OnUIButton(Button button)
    {
        if (!button.Name.Contains("PullData")) return m_StateRenderers.Ask(r => r.OnUIButton(button));
        RSD.PullData();
        return true;
    }

    protected virtual bool OnUIToggle(Toggle toggle, bool onOff) => m_StateRenderers.Ask(r => r.OnUIToggle(toggle, onOff));
    protected virtual bool OnUIInputField(InputField inputField, string text) => m_StateRenderers.Ask(r => r.OnUIInputField(inputField, text));
    protected virtual bool OnUISlider(Slider slider, float value) => m_StateRenderers.Ask(r => r.OnUISlider(slider, value));
    protected virtual bool OnUIDropDown(Dropdown dropDown, int index) => m_StateRenderers.Ask(r => r.OnUIDropDown(dropDown, index));

    /// <summary>A renderer for the object of that name below the root, or for the root itself without a name.</summary>
    public T AddStateRenderer<T>(SceneObject rndRoot, string rootName = "") where T : StateRenderer, new() => m_StateRenderers.Add<T>(ComponentContainer, rndRoot, rootName);
    public void RemoveStateRenderer(StateRenderer renderer) => m_StateRenderers.Remove(ComponentContainer, renderer);
    public void RemoveStateRenderer<T>(ref T? renderer) where T : StateRenderer => m_StateRenderers.Remove(ComponentContainer, ref renderer);
    public void RemoveStateRenderers() => m_StateRenderers.Clear(ComponentContainer);

    /// <summary>The place on the screen, 0 to 1 from its lower left corner.</summary>
    public static Vector2 GetRelativePosition(Component? component)
    {
        if (component == null) return Vector2.Zero;
        var at = component.Object.Position;
        return new Vector2(at.X, at.Y) / World.Get<UserInterface>().ScreenSize;
    }

    public void SimulateButtonPress(string buttonName) => m_RegisterUI?.SimulateButtonPress(buttonName);
    public void SimulateButtonPressC(string buttonName) => m_RegisterUI?.SimulateButtonPressC(buttonName);
    /// <summary>Hears the controls of something that was added later.</summary>
    protected void RegisterUICallback(SceneObject root, bool logError) => m_RegisterUI?.RegisterUICallback(root, logError);

    public void LockInputEvents() => m_RegisterUI?.LockInputEvents();
    public void UnlockInputEvents() => m_RegisterUI?.UnlockInputEvents();

    public static void SetActive(SceneObject? o, bool active) { if (o != null) o.SetActive(active); }
    public static void SetActive(Component? component, bool active) { if (component != null) component.Object.SetActive(active); }
    public static void SetColor(Graphic? graphic, Color color) { if (graphic != null) graphic.Color = color; }

    public static void SetText(Text? textComponent, string text, bool localizeText = false)
    {
        if (textComponent != null) textComponent.Value = localizeText ? Localization.GetLocalizedText(text) : text;
    }

    public void DeactivateObject(string objectName) => Hide(Finder.FindGameObject(Object, objectName), objectName);
    public void DeactivateObjectC(string objectName) => Hide(Finder.FindGameObjectC(Object, objectName, false), objectName);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_RegisterUI = ComponentContainer.AddTQComponent<RegisterUI>(true);
        m_RegisterUI.InitializeCallbacks(
            b => { if (!IsUnsafeUIEvent) OnUIButton(b); },
            (t, on) => { if (!IsUnsafeUIEvent) OnUIToggle(t, on); },
            (f, text) => { if (!IsUnsafeUIEvent) OnUIInputField(f, text); },
            (s, value) => { if (!IsUnsafeUIEvent) OnUISlider(s, value); },
            (d, index) => { if (!IsUnsafeUIEvent) OnUIDropDown(d, index); });
        m_RegisterUI.RegisterUICallback(Object, true);
        FindComponents();
    }

    static void Hide(SceneObject? o, string name)
    {
        if (o.IsValid(name)) o.SetActive(false);
    }
}
