using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;

namespace PawBrawl.App.Screens;

/// <summary>
/// Base of menu screens: they open and close with an animation, remember where the player stood, and end when the scene is
/// about to change.
/// </summary>
public abstract class MenuState : ProjectAppState
{
    const string c_Background = "Menu/MenuBackground", c_ValidButton = "ValidButton";

    /// <summary>Puts the common background behind the menu.</summary>
    protected bool m_LoadBackground;

    readonly SelectionMemory m_Selection = new();
    SceneObject? m_Background;

    protected MenuState(object reference) : base(reference) => (m_PrefabPath, m_PlayAnimAtEnter, m_PlayAnimWhenHidden) = ("Menu/", true, true);

    public override void Enter()
    {
        base.Enter();
        if (m_LoadBackground) LoadBackground();
        m_Selection.Restore(m_GuiPrefab);
    }

    public override void Exit()
    {
        // A screen that was covered has kept its selection already.
        if (IsTopStateSelf) m_Selection.Keep(m_GuiPrefab);
        base.Exit();
        m_Background.Live()?.Destroy();
        m_Background = null;
    }

    public override void FrontToBack()
    {
        m_Selection.Keep(m_GuiPrefab);
        base.FrontToBack();
    }

    public override void BackToFront()
    {
        base.BackToFront();
        m_Selection.Restore(m_GuiPrefab);
    }

    /// <summary>
    /// Asks a machine for a screen, which enters in a later frame: until then the caller can hand it what it needs. None, with an
    /// error in the log, when the machine does not know it.
    /// </summary>
    /// <param name="onExitState">Called once, when the screen has left.</param>
    /// <param name="stack">As the machine does by default when left out.</param>
    protected static T? Open<T>(FSM fsm, object reference, Action? onExitState = null, FSM.EStack? stack = null) where T : GenericAppState
    {
        fsm.SetState(reference, stack: stack);
        var screen = fsm.GetState(reference) as T;
        if (!screen.IsValid(typeof(T).Name + " not found")) return null;
        screen!.OnExitState += Leave;
        return screen;

        void Leave()
        {
            screen.OnExitState -= Leave;
            onExitState?.Invoke();
        }
    }

    /// <summary>Without a selected control, Return and the pad's A press the screen's "yes", or show where one is.</summary>
    protected void HearYes()
    {
        if (IsUnsafeUIEvent || UserInterface.Current is not { Focus: { IsVisible: false, IsOff: false } focus } || !GamepadController.GetButtonDown(EGamepadButton.A) && !GamepadController.GetButtonDown(EKey.Return)) return;
        if (m_GuiPrefab.Live()?.GetAll<Button>().Exists(static b => b.Name.Contains(c_ValidButton)) == true) SimulateButtonPressC(c_ValidButton);
        else focus.Move(Vector2.UnitY);
    }

    /// <summary>All that can be pressed or switched there, seen or not.</summary>
    protected static Control[] GetSelectables(SceneObject root) => [.. root.GetAll<Control>(includeInactive: true).Where(static control => control is Button or Toggle)];

    /// <summary>Fades to black and goes to another scene.</summary>
    protected void SelectScene(EGameScene scene)
    {
        WriteValue(EStateExchange.SceneToLoad, scene);
        FadeAndReload(() => CloseAllStackedBackgroundStates(true));
    }

    /// <summary>Closes all other states of this one's machine.</summary>
    protected void CloseAllStackedBackgroundStates(bool closeImediatly)
    {
        foreach (var state in Fsm!.GetStates())
        {
            if (state == this || state is not GenericAppState other) continue;
            if (closeImediatly) other.CloseImmediatly(); else other.CloseWithAnim();
        }
    }

    void LoadBackground()
    {
        m_Background = AssetLoader.LoadAsset<SceneObject>(EBundle.UI, c_Background, instantiate: true);
        if (!m_Background.IsValid("MainMenuState.MenuBackground")) return;
        m_Background.SetParent(Finder.FindRoot(Services.Screens.ERoot.Canvas), keepWorld: false);
        m_Background.SiblingIndex = 0;
    }
}
