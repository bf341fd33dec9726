using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;
using PawBrawl.Tutorials.Layer;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.Tutorials.Menus;

/// <summary>
/// What every lesson lays over the game: Dr Zavaruza and a buddy with a few words, the dark behind them, hands that point at controls, and
/// the way out of all lessons. Whoever gives the lesson runs it by <see cref="Begin"/> and tells it what to show.
/// </summary>
public abstract partial class PBFTUEInstructionMenuState : MenuState
{
    const string c_AnimationName = "ShowInstruction", c_DrZavaruzaExpressionPath = "DrZavaruzaExpression/", c_BuddyToShowPath = "Buddies/", c_SkipButton = "SkipFTUE";
    const string c_SkipPopupTitle = "FTUEInstruction_SkipPopupTitle", c_SkipPopupText = "FTUEInstruction_SkipPopupText";

    /// <summary>What was shown and not hidden again; hiding takes a moment.</summary>
    readonly HashSet<SceneObject> m_Shown = [];

    SceneObject? m_DisableInput, m_Buddy, m_DrZavaruza, m_Background, m_SkipFTUEButton;
    Image? m_BuddySprite, m_DrZavaruzaImage;

    /// <summary>The lesson waits while the player is asked whether to skip it.</summary>
    protected bool m_PausesForQuestion;

    /// <summary>For lessons in the middle of a fight.</summary>
    protected const float c_Breath = 0.8f;

    /// <summary>Seconds for which taps do not count when he begins to speak: they were meant for a rival.</summary>
    protected float m_Breath;
    float m_BreathLeft;

    protected PBFTUEInstructionMenuState(EAppState reference) : base(reference)
    {
        (m_PrefabPath, m_BackgroundBehaviour, m_SortingLayer) = ("PawBrawl/Menu/FTUE/", EBackBehaviour.Hidden, ECanvasSortingLayer.MenuTutorial);
        (m_LogUnregisteredObjects, IsFullscreenState) = (false, false);
    }

    /// <summary>The player has tapped anywhere while the doctor spoke.</summary>
    public event Action? OnClick;

    /// <summary>The screen is there.</summary>
    public event Action? OnInitializationComplete;

    /// <summary>The player is asked whether to skip all lessons; the second tells that he goes on.</summary>
    public event Action? OnOpenSkipFTUEPopup, OnCancelSkipFTUEPopup;

    public InstructionFTUERenderer? InstructionRenderer { get; private set; }

    /// <summary>A machine for this state alone, which runs with the lesson's manager. The screen is there a frame later.</summary>
    public static T Begin<T>(TQBehaviour manager, string machine) where T : PBFTUEInstructionMenuState, new()
    {
        var fsm = new FSM(machine);
        fsm.SetDefaultOption(FSM.EQueue.Push);
        fsm.SetDefaultOption(FSM.EStack.Replace);
        fsm.SetDefaultOption(FSM.EExit.DoNothing);
        var state = new T();
        manager.ComponentContainer.AddExistingTQComponent(fsm);
        fsm.RegisterState(state);
        fsm.SetState(state.Reference);
        return state;
    }

    public override void Enter()
    {
        LoadPrefab(EBundle.UI);
        base.Enter();
    }

    public override void Exit()
    {
        StopHands();
        base.Exit();
        RemoveStateRenderers();
        UnloadPrefab();
        InstructionRenderer = null;
        m_Shown.Clear();
        Forget();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        m_BreathLeft -= World.Clock.Delta;
        if (InstructionRenderer is not { IsWanted: true } speech || IsFTUEPaused || Main.TopState is not GameAppState || UserInterface.Current is not { Focus: var focus }) return;
        if (m_Unanswered <= c_DelayBeforeClickAnim && (m_Unanswered += World.Clock.Delta) > c_DelayBeforeClickAnim) PlayInstructionClickAnimation();
        // The key with which one strikes goes on, too.
        if (GamepadController.GetButtonDown(EKey.E)) speech.Words.Live()?.Click();
        // While he speaks, keys and pads press his words or the way out, whatever screen opens below.
        else if (focus.IsVisible && focus.Selected is not { Name: c_SkipButton } && focus.Selected != speech.Words.Live()?.Object) SelectWords();
        // The first press after the mouse selects nothing yet, and in a match no control hears any.
        else if (!focus.IsVisible && (GamepadController.GetButtonDown(EGamepadButton.A) || GamepadController.GetButtonDown(EKey.Return))) speech.Words.Live()?.Click();
    }

    /// <summary>The doctor says something, or the next thing.</summary>
    /// <param name="showArrow">He has more to say after that.</param>
    public virtual void ShowInstruction(FTUEInstructionData? instruction, bool showArrow)
    {
        if (instruction == null || InstructionRenderer == null || m_DrZavaruza == null || m_Background == null) return;
        EnableSkipButton(true);
        StopInstructionClickAnimation();
        if (m_DisableInput is { Active: false } catcher)
        {
            new SoundEvent(EFmodEvent.Menu_PopUp_Open).Play();
            catcher.SetActive(true);
            m_BreathLeft = m_Breath;
        }
        InstructionRenderer.ShowInstruction(true, instruction.GetInstructionText() ?? "", showArrow);
        InstructionRenderer.ShowSpeaker(instruction.DrZavaruzaExpression != EDrZavaruzaExpression.None);
        ChangeDrZavaruzaSprite(instruction.DrZavaruzaExpression);
        ShowDrZavaruza(instruction.DrZavaruzaExpression);
        ChangeBuddySprite(instruction.BuddyToShow);
        ShowFluffkin(instruction.BuddyToShow);
        // Whoever presses on and on must not meet the way out before the words are there.
        if (m_SkipFTUEButton.Live()?.Get<Button>() is { } skip) skip.CanBeSelected = false;
        SelectWords();
    }

    /// <summary>Everybody leaves but the dark.</summary>
    public virtual void HideInstruction()
    {
        if (InstructionRenderer is not { } bubble || m_DrZavaruza == null) return;
        StopInstructionClickAnimation();
        ShowDrZavaruza(EDrZavaruzaExpression.None);
        ShowFluffkin(EBuddyToShow.None);
        bubble.ShowInstruction(false);
    }

    /// <param name="gone">Called when the words have gone.</param>
    public void HideInstruction(Action gone)
    {
        if (InstructionRenderer is not { } bubble) return;
        bubble.OnDisappearAnimationEnded += Gone;
        HideInstruction();

        void Gone()
        {
            bubble.OnDisappearAnimationEnded -= Gone;
            gone();
        }
    }

    public void ShowDarkOverlay() => Show(m_Background, true);
    public void HideDarkOverlay() => Show(m_Background, false);
    public void EnableSkipButton(bool enabled) => m_SkipFTUEButton.Live()?.SetActive(enabled);

    public void ShowDrZavaruza(EDrZavaruzaExpression expression) => Show(m_DrZavaruza, expression is not (EDrZavaruzaExpression.None or EDrZavaruzaExpression.Count));
    public void ShowFluffkin(EBuddyToShow buddy) => Show(m_Buddy, buddy is not (EBuddyToShow.None or EBuddyToShow.Count));

    public void ChangeDrZavaruzaSprite(EDrZavaruzaExpression expression)
    {
        if (expression is not (EDrZavaruzaExpression.None or EDrZavaruzaExpression.Count)) Change(m_DrZavaruzaImage, c_DrZavaruzaExpressionPath + expression);
    }

    public void ChangeBuddySprite(EBuddyToShow buddy)
    {
        if (buddy is not (EBuddyToShow.None or EBuddyToShow.Count)) Change(m_BuddySprite, c_BuddyToShowPath + buddy);
    }

    /// <summary>Asks whether the player wants no lessons at all. Who says yes has everything that they give, and is in the lobby.</summary>
    public virtual void OpenPopupSkipFTUE()
    {
        OnOpenSkipFTUEPopup?.Invoke();
        if (m_PausesForQuestion) Pause();
        bool isSkipped = false;
        Main.PopUp(Localization.GetLocalizedText(c_SkipPopupText), title: Localization.GetLocalizedText(c_SkipPopupTitle), onValidate: () =>
        {
            isSkipped = true;
            PBFTUEManager.CompelteFTUEAndSwitchScene();
        }, onCancel: static () => { }, onExitPopup: () => { if (!isSkipped) CancelFTUEPopup(); },
            yes: Localization.GetLocalizedText("TitleMenu.Skip"), no: Localization.GetLocalizedText("Answer.Stay"));
    }

    public virtual void CancelFTUEPopup()
    {
        OnCancelSkipFTUEPopup?.Invoke();
        if (m_PausesForQuestion) TryToResume();
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        FindComponents();
        m_DisableInput.Live()?.SetActive(false);
        EnableSkipButton(false);
        OnInitializationComplete?.Invoke();
    }

    protected virtual void FindComponents()
    {
        var screen = m_GuiPrefab!;
        if (screen.Find("Instruction") is { } bubble)
        {
            bubble.SetActive(false);
            InstructionRenderer = AddStateRenderer<InstructionFTUERenderer>(bubble.Parent);
            InstructionRenderer.InstantiateTemplate(bubble, active: false);
            InstructionRenderer.OnAppearAnimationEnded += () =>
            {
                SelectWords();
                if (m_SkipFTUEButton.Live()?.Get<Button>() is { } skip) skip.CanBeSelected = true;
            };
            // A second tap on the last words must not reach what lies below them.
            InstructionRenderer.OnDisappearAnimationEnded += () => m_DisableInput.Live()?.SetActive(InstructionRenderer is { IsWanted: true });
        }
        m_DisableInput = screen.Find("DisableInput");
        m_ClickAnimPosition = screen.Find("ClickAnimPosition");
        m_DrZavaruza = screen.Find("DrZavaruza");
        m_DrZavaruzaImage = m_DrZavaruza.Live()?.Find("Image")?.Get<Image>();
        m_Buddy = screen.Find("CustomBuddy");
        m_BuddySprite = m_Buddy.Live()?.Find("Image")?.Get<Image>();
        m_Background = screen.Find("Background");
        m_SkipFTUEButton = screen.Find(c_SkipButton);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("DisableInput"))
        {
            if (m_BreathLeft <= 0) OnClick?.Invoke();
        }
        else if (button.Name.Contains(c_SkipButton)) OpenPopupSkipFTUE();
        else return false;
        return true;
    }

    /// <summary>Keys and pads press what is selected, and that must not be something below the words.</summary>
    void SelectWords()
    {
        InstructionRenderer?.Words.Live()?.Select();
        GamepadNavigator.CurrentSelectedButton = InstructionRenderer?.Words.Live();
    }

    /// <summary>Plays the animation of a part that comes or goes. A part that is shown again while it goes stays.</summary>
    void Show(SceneObject? part, bool show)
    {
        if (part == null || !(show ? m_Shown.Add(part) : m_Shown.Remove(part))) return;
        AnimActivator.PlayAnimations(part, c_AnimationName, mirrored: !show, () => part.Live()?.SetActive(m_Shown.Contains(part)));
    }

    static void Change(Image? image, string picture)
    {
        if (image != null && AssetLoader.LoadAsset<Sprite>(EBundle.FTUE, picture) is { } sprite) image.Sprite = sprite;
    }
}
