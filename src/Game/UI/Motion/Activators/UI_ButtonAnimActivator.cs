using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Engine.Interface.Layout;
using PawBrawl.UI.Buttons;

namespace PawBrawl.UI.Motion;

/// <summary>
/// Plays "OnHold" while a button is held, and its own animation when it is clicked. A held button is drawn over its
/// neighbours; the rows around it stand still meanwhile.
/// </summary>
public sealed class UI_ButtonAnimActivator : AnimActivator, IPointerDown, IPointerUp, IPointerExit
{
    const string c_OnHold = "OnHold";

    [Setting] Button? m_Button;
    [Setting] Stack? m_IgnoreLayout;
    readonly Dictionary<Stack, bool> m_PreviousStateLayout = [];
    List<Stack> m_LayoutGroups = [];
    TQHoldingButton? m_HoldButton;
    bool m_IsPressed;
    int m_SiblingInd;

    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        if (HasManyTouches || m_IsPressed || m_Button is not { IsInteractable: true }) return;
        PlayAnimations(m_Button.Object, c_OnHold);
        m_IsPressed = true;
        SetActiveLayoutGroups(false);
        m_Button.Object.SiblingIndex = int.MaxValue;
    }

    void IPointerUp.OnPointerUp(PointerEvent e) => ReleaseButton();
    void IPointerExit.OnPointerExit(PointerEvent e) => ReleaseButton();

    public void ReleaseButton()
    {
        if (!m_IsPressed || m_Button is not { IsInteractable: true }) return;
        if (!HasManyTouches) PutBack(m_Button);
        PlayAnimations(m_Button.Object, c_OnHold, mirrored: true, () => m_IsPressed = false);
    }

    public void OnButtonClicked() => this.PlayClick();

    public void SetActiveLayoutGroups(bool isEnable)
    {
        foreach (var group in m_LayoutGroups)
            if (group) group.Enabled = isEnable && m_PreviousStateLayout.TryGetValue(group, out bool before) ? before : isEnable;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_HoldButton = Get<TQHoldingButton>();
        if (m_Button == null) m_Button = Object.GetBelow<Button>();
        if (m_Button == null) return;
        if (m_HoldButton != null) m_HoldButton.OnHoldUp += OnButtonClicked;
        else m_Button.Clicked += OnButtonClicked;
        FindLayoutGroups();
        m_SiblingInd = m_Button.Object.SiblingIndex;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        if (m_Button != null) m_Button.Clicked -= OnButtonClicked;
        if (m_HoldButton != null) m_HoldButton.OnHoldUp -= OnButtonClicked;
    }

    /// <summary>Hidden while it was held: the rows around it must not stay off.</summary>
    protected override void OnDisabled()
    {
        if (!m_IsPressed) return;
        m_IsPressed = false;
        if (m_Button != null) PutBack(m_Button);
    }

    /// <summary>To its place among its neighbours.</summary>
    void PutBack(Button button)
    {
        SetActiveLayoutGroups(true);
        if (button.Object.Parent is { IsDying: false }) button.Object.SiblingIndex = m_SiblingInd;
    }

    static bool HasManyTouches => World.Loop.TryGet<InputDevices>() is { Fingers.Count: > 1 };

    /// <summary>Rows and columns around the button, nearest first, without those that only hold a list that scrolls.</summary>
    void FindLayoutGroups()
    {
        for (var o = Object.Parent; o != null; o = o.Parent)
            if (o.Get<Stack>() is { EnabledInHierarchy: true } group) m_LayoutGroups.Add(group);
        for (int i = m_LayoutGroups.Count - 1; i >= 0; i--)
        {
            var group = m_LayoutGroups[i];
            m_PreviousStateLayout.TryAdd(group, group.Enabled);
            bool isAroundList = group.Object.GetAbove<ScrollView>()?.Content.Live()?.Get<Stack>() is { } content && m_LayoutGroups.Contains(content);
            if (group != m_IgnoreLayout && !isAroundList) continue;
            m_LayoutGroups.RemoveAt(i);
            m_PreviousStateLayout.Remove(group);
        }
    }
}
