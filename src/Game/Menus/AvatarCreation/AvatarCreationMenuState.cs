using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Screens;
using PawBrawl.Data.Loadouts;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Skins;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Photos;
using PawBrawl.Menus.Lobby;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Session;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.AvatarCreation;

/// <summary>
/// The first screen of a new player: step by step he makes an avatar, which stands beside the choices and wears them at once. It
/// keeps the frame around the steps, whose own screens run in a machine of its own.
/// </summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed class AvatarCreationMenuState : BaseMainLobbyMenuState
{
    const string c_StateMachine = "AvatarCreationMenuStateFSM", c_NextButtonTextID = "AvatarCreationNextButton", c_Flows = "AvatarCreation/", c_NewPlayer = "NewPlayer";
    const string c_Background = "DisplayBackground", c_Stage = "PawBrawl/Platforms/CreationStage", c_Cheer = "Victory";

    /// <summary>The file with the steps.</summary>
    string m_Flow = c_NewPlayer;
    List<AvatarCreationStep> m_AvatarCreationSteps = [];
    int m_CurrentStep = -1;
    DynamicFSM m_StateMachine = null!;
    Text m_TitleTextfield = null!, m_NextTextfield = null!;
    Button m_StartOverButton = null!;
    VoduzInsideRectTransform m_VoduzModel = null!;
    SceneObject? m_Stage;
    bool m_IsBackgroundOpen;

    bool IsNewPlayer => m_Flow == c_NewPlayer;

    public AvatarCreationMenuState() : base(EPBAppState.AvatarCreationMenu) => m_HasSettings = false;

    /// <summary>By other steps than those of a new player.</summary>
    public static void Show(DynamicFSM lobby, string flow)
    {
        lobby.ChangeState(EPBAppState.AvatarCreationMenu);
        if (lobby.GetState(EPBAppState.AvatarCreationMenu) is AvatarCreationMenuState screen) screen.m_Flow = flow;
    }

    public override void Enter()
    {
        InitStateMachine();
        InitSteps();
        base.Enter();
        LockedBlackFadeOut();
        AmplitudeAnalytics.Instance.SendAvatarScreenViewed();
        GoToStep(IsNewPlayer && ProgressionSave.AvatarStep is var last && last < m_AvatarCreationSteps.Count ? last : 0);
    }

    public override void Exit()
    {
        m_VoduzModel.Live()?.Dispose();
        m_Stage.Live()?.Destroy();
        base.Exit();
        RemoveSubFsm(c_StateMachine);
        m_Flow = c_NewPlayer;
    }

    /// <summary>What was chosen stays.</summary>
    public void StartSteps()
    {
        m_CurrentStep = -1;
        GoToNextStep();
    }

    protected override void GoToPreviousState() => GoToPreviousStep();

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        m_Stage = AssetLoader.LoadAsset<SceneObject>(EBundle.UI, c_Stage, instantiate: true);
        if (FindComponent(out m_VoduzModel, "Model")) CoroutineManager.DelayOneFrame(() =>
        {
            if (Active && m_AvatarCreationSteps.ElementAtOrDefault(m_CurrentStep) is { } step) m_VoduzModel.Live()?.Initialize(step.BodyPart, step.DisplayAvatar);
        });
        FindComponent(out m_NextTextfield, "LabelNextButton");
        FindComponent(out m_StartOverButton, "StartOverButton");
        FindComponent(out m_TitleTextfield, "TabTitle");
        ChangeNextButtonText(c_NextButtonTextID);
        m_IsBackgroundOpen = false;
        AnimActivator.InitAtFirstFrame(m_GuiPrefab, c_Background, false);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name.Contains("Next")) m_AvatarCreationSteps.ElementAtOrDefault(m_CurrentStep)?.OnNextButtonClicked(GoToNextStep, null);
        else if (button.Name.Contains("StartOver")) StartSteps();
        else if (button.Name.Contains("SkipFTUE")) AskToSkip();
        else return false;
        return true;
    }

    void InitStateMachine()
    {
        m_StateMachine = new DynamicFSM(c_StateMachine);
        m_StateMachine.SetDefaultOption(FSM.EQueue.Clear);
        m_StateMachine.SetDefaultOption(FSM.EStack.Replace);
        m_StateMachine.SetDefaultOption(FSM.EExit.DoNothing);
        m_StateMachine.RegisterStatesOf<AvatarCreationMenuState>();
        PushSubFsm(m_StateMachine);
    }

    void InitSteps() => m_AvatarCreationSteps = [.. (AssetLoader.LoadAsset<AvatarCreationFlow>(EBundle.Static, c_Flows + m_Flow).Live()?.Steps ?? []).Select(step => step.Open(m_StateMachine))];

    void GoToNextStep() => GoToStep(m_CurrentStep + 1);

    /// <summary>Keys can go back where no button offers it.</summary>
    void GoToPreviousStep()
    {
        if (m_AvatarCreationSteps.ElementAtOrDefault(m_CurrentStep) is { NeedBackButton: true }) GoToStep(m_CurrentStep - 1);
    }

    void GoToStep(int step)
    {
        m_CurrentStep = step;
        if (step >= m_AvatarCreationSteps.Count)
        {
            Continue();
            return;
        }
        m_StateMachine.TopState?.EndState();
        Remember(step);
        UpdateStep(m_AvatarCreationSteps[step]);
    }

    /// <summary>Also what he has chosen so far: he may close the game here.</summary>
    void Remember(int step)
    {
        if (!IsNewPlayer || step == ProgressionSave.AvatarStep) return;
        ProgressionSave.AvatarStep = step;
        ProgressionSave.ForceSave();
        ClientPlayFabManager.UserData?.Save();
    }

    void UpdateStep(AvatarCreationStep step)
    {
        m_HasBackButton = step.NeedBackButton;
        Header?.SetActiveBackButton(m_HasBackButton, "");
        ChangeNextButtonText(step.NextButtonTextId);
        if (m_TitleTextfield != null) m_TitleTextfield.Value = step.TitleTextId.Length > 0 ? Localization.GetLocalizedText(step.TitleTextId) : "";
        DisplayBackground(step.HasCommonBackground);
        ZoomOnBodyPart(step.DisplayAvatar, step.BodyPart);
        m_StartOverButton.Live()?.Object.SetActive(step.NeedStartOverButton);
        if (step is MessageAvatarCreationStep) m_VoduzModel.Live()?.Act(c_Cheer);
        step.StartState();
    }

    void ChangeNextButtonText(string textId)
    {
        if (m_NextTextfield != null) m_NextTextfield.Value = Localization.GetLocalizedText(textId);
    }

    void DisplayBackground(bool display)
    {
        if (display == m_IsBackgroundOpen) return;
        m_IsBackgroundOpen = display;
        AnimActivator.PlayAnimations(m_GuiPrefab, c_Background, mirrored: !display);
    }

    /// <summary>Where the player's avatar is not shown yet, the doctor stands in its place.</summary>
    void ZoomOnBodyPart(bool enableAvatar, EAvatarSkinBodyPart part)
    {
        m_VoduzModel.Live()?.EnableGameObject(enableAvatar);
        m_VoduzModel.Live()?.ChangeBodyPartFocus(part, instant: false);
        m_Stage.Live()?.Find("Zavaruza")?.SetActive(!enableAvatar);
        m_GuiPrefab.Live()?.Find("SkipFTUE")?.SetActive(!enableAvatar);
    }

    /// <summary>Ends with everything kept; the way into the lobby knows what comes next.</summary>
    void Continue()
    {
        ProgressionSave.AvatarStep = 0;
        PBFTUEManager.EndFTUEStep(FTUEType.AvatarCreation);
        GoOn();
    }

    void AskToSkip() => Main.YesNoPopUp(Localization.GetLocalizedText("FTUEInstruction_SkipPopupText"), title: Localization.GetLocalizedText("FTUEInstruction_SkipPopupTitle"), onValidate: () =>
    {
        PBFTUEManager.CompleteFTUE();
        GoOn();
    }, onCancel: static () => { }, yes: Localization.GetLocalizedText("TitleMenu.Skip"), no: Localization.GetLocalizedText("Answer.Stay"));

    void GoOn() => CloseWithFade(() => Fsm?.SetState(EPBAppState.FTUEEnterTestMenu, FSM.EStack.Clear));
}
