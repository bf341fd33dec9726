using PawBrawl.App.Screens;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;
using PawBrawl.UI.Motion;

namespace PawBrawl.App.Panels;

/// <summary>
/// A strip of tabs, each with a panel of the same name: the toggles stand below "Tabs", the panels below "TabContents". The
/// buttons "ToLeftButton" and "ToRightButton" are optional.
/// </summary>
public sealed class TabsRenderer : StateRenderer
{
    const string c_Tab = "TabSelect", c_ToLeft = "ToLeft", c_ToRight = "ToRight";

    readonly List<Toggle> m_Tabs = [];
    readonly OrderedDictionary<Toggle, TabsContentRenderer> m_ToggleToStateRdr = new(ReferenceEqualityComparer.Instance);
    SceneObject m_TabsSection = null!, m_ContentsSection = null!;
    Button? m_ToLeftButton, m_ToRightButton;

    /// <summary>It stands in a panel of other tabs.</summary>
    bool m_IsInner;

    public event Action<TabsContentRenderer>? OnTabChanged;

    /// <summary>Someone wanted to go on past the last tab, or back before the first.</summary>
    public event Action? OnTryToMoveOutboundTab;

    /// <summary>After the last tab comes the first.</summary>
    public bool AllowCyclicTabsNavigation
    {
        get;
        set
        {
            field = value;
            UpdateArrows();
        }
    } = true;

    /// <summary>-1 when no tab is on.</summary>
    public int CurrentSelectedTabIdx { get; private set; }
    public TabsContentRenderer? CurrentSelectedTab => GetCurrentTabToggle() is { } tab ? m_ToggleToStateRdr.GetValueOrDefault(tab) : null;
    public IEnumerable<TabsContentRenderer> TabsContentRenderers => m_ToggleToStateRdr.Values;

    public Toggle? GetCurrentTabToggle() => m_Tabs.ElementAtOrDefault(CurrentSelectedTabIdx);

    /// <param name="createContent">Makes the renderer of a panel, usually by <see cref="AddContent"/> according to the panel's name.</param>
    /// <param name="onTab">Told each tab's toggle.</param>
    public void RegisterTabs(Func<SceneObject, TabsContentRenderer?> createContent, int preselected = 0, Action<SceneObject>? onTab = null)
    {
        UnregisterUICallback(m_TabsSection, false);
        m_ToggleToStateRdr.Clear();
        foreach (var tab in m_Tabs)
        {
            AnimActivator.PlayAnimations(tab.Object, c_Tab, mirrored: true, stopImmediatly: true);
            var panel = m_ContentsSection.Live()?.Find(tab.Name);
            if (!panel.IsValid(tab.Name)) continue;
            onTab?.Invoke(tab.Object);
            var content = createContent(panel);
            if (!content.IsValid("Invalid state rdr for " + panel.Name)) continue;
            m_ToggleToStateRdr.Add(tab, content);
            content.UseInstantAnim = true;
            content.TQActive = false;
        }
        if (m_Tabs.Count > 0)
        {
            var group = m_Tabs[0].Object.GetAbove<ToggleGroup>();
            foreach (var tab in m_Tabs) tab.Group = group;
        }
        ForceSelectTab(m_Tabs.ElementAtOrDefault(preselected), true);
        RegisterUICallback(m_TabsSection, false);
        foreach (var (tab, content) in m_ToggleToStateRdr)
        {
            if (tab.Object.GetBelow<UI_ToggleAnimActivator>() is { } activator) activator.AnimNameToPlay = c_Tab;
            content.UseInstantAnim = false;
        }
    }

    public T AddContent<T>(SceneObject panel) where T : TabsContentRenderer, new() => AddStateRenderer<T>(panel);

    public void SelectFirstTab(bool forceReselect)
    {
        if (m_Tabs.Count == 0) return;
        if (!m_Tabs[0].IsOn) m_Tabs[0].IsOn = true;
        else if (forceReselect) ForceSelectTab(m_Tabs[0], true);
    }

    public void GoNextTab() => GoToTab(CurrentSelectedTabIdx + 1);
    public void GoPrevTab() => GoToTab(CurrentSelectedTabIdx - 1);

    public void GoToTab(int index)
    {
        if (AllowCyclicTabsNavigation && m_Tabs.Count > 0) index = (index + m_Tabs.Count) % m_Tabs.Count;
        if (index < 0 || index >= m_Tabs.Count)
        {
            OnTryToMoveOutboundTab?.Invoke();
            return;
        }
        if (index == CurrentSelectedTabIdx) return;
        if (GetCurrentTabToggle() is { } old) Turn(old, false);
        Turn(m_Tabs[index], true);
    }

    public override void SetActive(bool active)
    {
        base.SetActive(active);
        if (active) RegisterUICallback(m_TabsSection, true); else UnregisterUICallback(m_TabsSection, true);
    }

    public override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        if (base.OnUIToggle(toggle, onOff)) return true;
        if (!m_ToggleToStateRdr.ContainsKey(toggle)) return false;
        ChangeTab(toggle, onOff);
        return true;
    }

    public override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button != m_ToLeftButton && button != m_ToRightButton) return false;
        // The panel may be gone in the next frame; the lock must open all the same.
        var state = m_ParentState;
        state?.LockInputEvents();
        CoroutineManager.DelayOneFrame(() =>
        {
            state?.UnlockInputEvents();
            if (Root == null) return;
            if (button == m_ToRightButton) GoNextTab(); else GoPrevTab();
        }, mode: ECoroutinePersistanceMode.Persistent);
        return true;
    }

    protected override void OnSetRoot()
    {
        m_IsInner = FindTQParent<TabsRenderer>(logError: false) != null;
        FindGameObject(out m_TabsSection, "Tabs");
        FindGameObject(out m_ContentsSection, "TabContents");
        m_Tabs.Clear();
        if (m_TabsSection != null) m_Tabs.AddRange(m_TabsSection.GetAll<Toggle>(includeInactive: true).Where(static t => t.Object.Active));
        m_ToLeftButton = Arrow(c_ToLeft);
        m_ToRightButton = Arrow(c_ToRight);
    }

    /// <summary>
    /// The bumpers of a pad, and page up and down, go from tab to tab; left and right do so while the strip itself is selected,
    /// or nothing is. Of tabs inside of tabs the outer ones turn; the inner ones only when they are selected.
    /// </summary>
    protected override void FrontUpdate()
    {
        base.FrontUpdate();
        // Keys change no tab when the mouse cannot.
        if (m_Tabs.Count < 2 || m_Tabs.TrueForAll(static tab => !tab.Interactable) || ILobbyTutorial.Current is { IsSpeaking: true }) return;
        bool isOnStrip = GamepadNavigator.CurrentSelectedButton is { } selected ? selected is Toggle tab && m_Tabs.Contains(tab) : !m_IsInner;
        if (!m_IsInner && (GamepadController.GetButtonDown(EGamepadButton.R) || GamepadController.GetButtonDown(EKey.PageDown)) || isOnStrip && GamepadController.GetButtonDown(EGamepadButton.Right))
            GoByPad(m_ToRightButton, GoNextTab);
        else if (!m_IsInner && (GamepadController.GetButtonDown(EGamepadButton.L) || GamepadController.GetButtonDown(EKey.PageUp)) || isOnStrip && GamepadController.GetButtonDown(EGamepadButton.Left))
            GoByPad(m_ToLeftButton, GoPrevTab);
        else return;
        if (isOnStrip) GamepadNavigator.CurrentSelectedButton = GetCurrentTabToggle();
    }

    void GoByPad(Button? arrow, Action go)
    {
        if (arrow == null || arrow.Interactable) go();
        else OnTryToMoveOutboundTab?.Invoke();
    }

    void Turn(Toggle tab, bool on)
    {
        tab.SetSilently(on);
        AnimActivator.PlayAnimations(tab.Object, c_Tab, mirrored: !on);
        ChangeTab(tab, on);
    }

    void ChangeTab(Toggle tab, bool on)
    {
        if (m_ToggleToStateRdr.TryGetValue(tab, out var content)) content.TQActive = on;
        if (on) UpdateSelectedIndex();
    }

    void ForceSelectTab(Toggle? tab, bool on)
    {
        if (tab == null || !m_ToggleToStateRdr.TryGetValue(tab, out var content)) return;
        content.TQActive = on;
        tab.SetSilently(on);
        AnimActivator.PlayAnimations(tab.Object, c_Tab, mirrored: !on, stopImmediatly: true);
        UpdateSelectedIndex();
    }

    void UpdateSelectedIndex()
    {
        CurrentSelectedTabIdx = m_Tabs.FindIndex(static t => t.IsOn);
        if (CurrentSelectedTabIdx < 0) return;
        UpdateArrows();
        if (CurrentSelectedTab is { } content) OnTabChanged?.Invoke(content);
    }

    void UpdateArrows()
    {
        if (m_ToRightButton != null) m_ToRightButton.Interactable = AllowCyclicTabsNavigation || CurrentSelectedTabIdx < m_Tabs.Count - 1;
        if (m_ToLeftButton != null) m_ToLeftButton.Interactable = AllowCyclicTabsNavigation || CurrentSelectedTabIdx > 0;
    }

    /// <summary>One that belongs to tabs inside of these is left to them.</summary>
    Button? Arrow(string name)
    {
        var button = Root!.Find(name + "Button")?.Get<Button>();
        for (var o = button.Live()?.Object.Parent; o != null && o != Root; o = o.Parent)
            if (o.FindPath("Tabs") != null) return null;
        return button;
    }
}
