using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Events;
using PawBrawl.Services.Screens;

namespace PawBrawl.Services.Input;

/// <summary>
/// Moves the interface's selection by arrow keys, pad and stick: to the nearest control that way, and from the last one of a
/// row around to its far end. It knows the controls that screens brought, in that order; buttons, switches and fields alike.
/// </summary>
public sealed class GamepadNavigator : TQObject
{
    const float c_WorstScore = -0.5f, c_SamePlace = 0.001f;

    static GamepadNavigator? s_Instance;

    readonly List<Control> m_Buttons = [];
    Control? m_CurrentButton;

    /// <summary>Selected only because nothing was there to begin at, as between two screens.</summary>
    Control? m_Makeshift;

    /// <summary>A move that would have gone around, had that not been locked.</summary>
    public static event Action? OnLockedCyclicNavigationLeft;
    public static event Action? OnLockedCyclicNavigationRight;
    public static event Action? OnLockedCyclicNavigationUp;
    public static event Action? OnLockedCyclicNavigationDown;

    public IReadOnlyList<Control> Buttons => m_Buttons;
    public Control? CurrentButton => m_CurrentButton.Live();

    /// <summary>What a screen takes for its "yes".</summary>
    public Button? ValidButton { get; set; }

    /// <summary>Keys and pad do not move along that axis.</summary>
    public bool LockNavigationX { get; set; }
    public bool LockNavigationY { get; set; }

    /// <summary>They do not go around the ends.</summary>
    public bool LockCyclicNavigationX { get; set; }
    public bool LockCyclicNavigationY { get; set; }

    static Focus? Focus => UserInterface.Current?.Focus;

    /// <param name="selectButton">Sees to it that something is selected.</param>
    public static void PushButtons(SceneObject? obj, bool selectButton)
    {
        if (obj != null) s_Instance?.PushButtonsInternal(obj.GetAll<Control>(includeInactive: true), selectButton);
    }

    public static void RemoveButtons(SceneObject? obj, bool selectButton)
    {
        if (obj != null) s_Instance?.RemoveButtonsInternal(obj.GetAll<Control>(includeInactive: true), selectButton);
    }

    public static void PushButton(Control? b, bool selectButton)
    {
        if (b != null) s_Instance?.PushButtonsInternal([b], selectButton);
    }

    public static void RemoveButton(Control? b, bool selectButton)
    {
        if (b != null) s_Instance?.RemoveButtonsInternal([b], selectButton);
    }

    public static void ForceSelectFallbackButton()
    {
        ForceUnselectCurrentButton();
        s_Instance?.SelectFallbackButton();
    }

    public static void ForceUnselectCurrentButton() => s_Instance?.UnselectCurrentButton();

    public static void SetValidButton(Button? validButton)
    {
        if (s_Instance != null) s_Instance.ValidButton = validButton;
    }

    public static bool ClickOnSelectedButton() => s_Instance?.CurrentButton is Button button && button.Click();

    public static Control? CurrentSelectedButton { get => s_Instance?.CurrentButton; set => SetCurrentSelectedButton(value, false); }

    /// <param name="forceReselect">The control hears of it even if it is selected already.</param>
    public static void SetCurrentSelectedButton(Control? b, bool forceReselect) => s_Instance?.SelectButton(b, forceReselect);

    public static void SetLockCyclicNavigation(bool lockedX, bool lockedY)
    {
        if (s_Instance != null) (s_Instance.LockCyclicNavigationX, s_Instance.LockCyclicNavigationY) = (lockedX, lockedY);
    }

    public static void SetLockAxisNavigation(bool lockedX, bool lockedY)
    {
        if (s_Instance != null) (s_Instance.LockNavigationX, s_Instance.LockNavigationY) = (lockedX, lockedY);
    }

    public override void Initialize()
    {
        base.Initialize();
        s_Instance = this;
        if (Focus is { } focus) focus.Mover = Move;
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (s_Instance != this) return;
        s_Instance = null;
        if (Focus is { } focus) focus.Mover = null;
    }

    /// <summary>Keeps the mark where keys can reach it: a pop-up that came takes it over, and gives it back.</summary>
    public override void Update()
    {
        base.Update();
        if (Focus is not { IsVisible: true } focus || BlackFader.IsFading || LoadingScreen.IsShowing) return;
        if (focus.Selected.Live()?.Get<Control>() is { } selected && m_Buttons.Contains(selected)) m_CurrentButton = selected;
        if (focus.Selected == null || !IsAvailable(CurrentButton) || CurrentButton == m_Makeshift) SelectFallbackButton();
    }

    /// <summary>False when no screen has brought anything that could be reached.</summary>
    bool Move(Vector2 direction)
    {
        if (GamepadController.Locked || BlackFader.IsFading || LoadingScreen.IsShowing || Focus is not { } focus) return true;
        // The options of an open dropdown are not among the screens' buttons; the interface's own focus moves there.
        if (focus.Selected.Live()?.GetAbove<Dropdown>() is { IsOpen: true }) return false;
        ClearDeadButtons();
        if (!m_Buttons.Exists(static b => IsAvailable(b))) return false;
        bool isX = direction.X != 0;
        if (isX ? LockNavigationX : LockNavigationY) return true;

        bool wasVisible = focus.IsVisible;
        if (focus.Selected.Live()?.Get<Control>() is { } selected && m_Buttons.Contains(selected)) m_CurrentButton = selected;
        // The same for whatever else lies over all buttons that screens have registered.
        if (CurrentButton is { } below && !focus.IsOnTop(below) && (focus.Selected.Live()?.Get<Control>() is { } option && !m_Buttons.Contains(option) || !m_Buttons.Exists(b => IsAvailable(b) && focus.IsOnTop(b)))) return false;
        SelectFallbackButton();
        if (CurrentButton is not { } from) return true;
        // A menu may lie over a screen that goes on, such as the match.
        if (!focus.IsOnTop(from) && FindFallbackButton(b => IsStart(b) && focus.IsOnTop(b)) is { } uncovered) (from, wasVisible) = (uncovered, false);
        bool isLocked = false;
        // After the mouse was used, the first press only shows the selection again.
        var next = wasVisible ? FindClosestButton(CentreOf(from), direction, isX ? LockCyclicNavigationX : LockCyclicNavigationY, out isLocked) : from;
        if (next != null)
        {
            (m_CurrentButton, m_Makeshift) = (next, null);
            focus.SelectVisibly(next.Object);
        }
        new SoundEvent(EFmodEvent.Menu_SelectMenuItem).Play();
        if (isLocked) (isX ? direction.X < 0 ? OnLockedCyclicNavigationLeft : OnLockedCyclicNavigationRight : direction.Y > 0 ? OnLockedCyclicNavigationUp : OnLockedCyclicNavigationDown)?.Invoke();
        return true;
    }

    /// <summary>Near ones that lie straight ahead score highest. What lies behind scores below 0, the farthest best: it is the other end.</summary>
    Control? FindClosestButton(Vector2 from, Vector2 direction, bool lockCyclicNavigation, out bool isLocked)
    {
        isLocked = false;
        Control? best = null;
        float bestScore = c_WorstScore;
        foreach (var button in m_Buttons)
        {
            if (button == m_CurrentButton || !IsAvailable(button)) continue;
            var way = CentreOf(button) - from;
            if (way.LengthSquared() <= c_SamePlace) continue;
            float distance = way.Length(), dot = Vector2.Dot(direction, way / distance);
            if (dot <= 0 && lockCyclicNavigation)
            {
                isLocked = true;
                continue;
            }
            float score = dot / distance;
            if (score > bestScore && Focus?.IsOnTop(button) == true) (best, bestScore) = (button, score);
        }
        if (best != null) isLocked = false;
        return best;
    }

    void SelectFallbackButton()
    {
        // Whoever writes goes on writing, whatever comes and goes around the field.
        if (Focus?.Selected.Live()?.Get<InputField>() is { IsTyping: true }) return;
        if (!IsAvailable(CurrentButton) || !m_Buttons.Contains(CurrentButton!) || CurrentButton == m_Makeshift)
        {
            var start = FindFallbackButton(IsStart);
            m_Makeshift = start == null ? m_Buttons.Find(IsAvailable) : null;
            SelectButton(start.Live() ?? m_Makeshift, false);
        }
        else SelectCurrentButton();
    }

    /// <summary>The first of the screen that came last.</summary>
    Control? FindFallbackButton(Predicate<Control> isStart)
    {
        var screen = m_Buttons.FindLast(isStart).Live()?.Object.GetAbove<Canvas>();
        return m_Buttons.Find(b => b.Object.GetAbove<Canvas>() == screen && isStart(b)).Live();
    }

    void SelectButton(Control? b, bool forceReselect)
    {
        if (b == null || !m_Buttons.Contains(b) || Focus is not { } focus) return;
        m_CurrentButton = b;
        if (forceReselect) focus.Select(null);
        SelectCurrentButton();
    }

    void SelectCurrentButton()
    {
        if (Focus is { } focus && CurrentButton is { } current && focus.Selected != current.Object) focus.Select(current.Object);
    }

    void UnselectCurrentButton()
    {
        if (Focus is { } focus && CurrentButton is { } current && focus.Selected == current.Object) focus.Select(null);
        m_CurrentButton = null;
    }

    void ClearDeadButtons() => m_Buttons.RemoveAll(static b => !b);

    void PushButtonsInternal(List<Control> buttons, bool selectButton)
    {
        ClearDeadButtons();
        foreach (var button in buttons)
            if (!m_Buttons.Contains(button) && button.Get<IgnoreGamepadNavigator>() == null) m_Buttons.Add(button);
        if (selectButton) SelectFallbackButton();
    }

    void RemoveButtonsInternal(List<Control> buttons, bool selectButton)
    {
        m_Buttons.RemoveAll(b => !b || buttons.Contains(b) && b.Get<IgnoreGamepadNavigator>() == null);
        if (selectButton && CurrentButton is { } current && buttons.Contains(current)) SelectFallbackButton();
    }

    /// <summary>Covered screens switch their controls off, so that none of theirs is met.</summary>
    static bool IsAvailable(Control? b) => b != null && b.CanBeSelected && b.IsInteractable;

    static bool IsStart(Control? b) => IsAvailable(b) && b!.Get<NoGamepadStart>() == null;

    static Vector2 CentreOf(Control b) => b.Area.WorldRect().Center;
}
