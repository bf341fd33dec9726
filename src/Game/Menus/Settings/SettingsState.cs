using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.App.Panels;
using PawBrawl.App.PopUps;
using PawBrawl.App.Scenes;
using PawBrawl.Data.Saves;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Looks;
using PawBrawl.Menus.Lobby;
using PawBrawl.Netplay;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Matchmaking;
using PawBrawl.UI.Layout;
using PawBrawl.UI.Motion;

namespace PawBrawl.Menus.Settings;

/// <summary>The settings, over whatever is open. Each change counts at once.</summary>
[StateOf<GameAppState>]
public sealed class SettingsState : PopupMenuState
{
    const string c_Template = "PBSettings", c_Leave = "LeaveMatchButton", c_AccountTab = "Account", c_LanguageTab = "Language", c_BumpImposter = "BumpImposter";

    /// <summary>From one end of the margin's slider to the other.</summary>
    const float c_MarginWidth = 100;

    SceneObject? m_ImposterInterface;
    Area? m_ImposterPawBrawlUI;
    AccountContentTabRenderer? m_AccountTabRdr;

    public SettingsState() : base(EAppState.Settings) => (m_SortingLayer, m_LogUnregisteredObjects) = (ECanvasSortingLayer.SettingsUI, false);

    /// <summary>Saves the choice.</summary>
    public static void ChangeQualityLevel(EQualityLevel level)
    {
        if (level != MainSave.QualityLevel) MainSave.QualityLevel = level;
        ForceQualityWithoutSave(PictureQuality.Level);
    }

    /// <summary>Whether the player is left alone with questions about how good the game looks.</summary>
    public static void DontAskGraphics(bool isQuiet) => MainSave.DontAskQuality = isQuiet;

    public static void ForceQualityWithoutSave(EQualityLevel level)
    {
        PictureQuality.Apply(level);
        DitheringEffect.RefreshDitheringRenderScale();
    }

    public static void ChangeFPS(EFPSTarget target)
    {
        if (target != MainSave.FPSTarget) MainSave.FPSTarget = target;
        PictureQuality.ApplyFrameRate();
    }

    public override void Enter()
    {
        LoadPrefab(EBundle.UI, c_Template);
        base.Enter();
    }

    public override void Exit()
    {
        base.Exit();
        RemoveStateRenderers();
        m_AccountTabRdr = null;
        UnloadPrefab();
        MainSave.ForceSave();
        AmplitudeAnalytics.Instance.SendSettingViewed();
    }

    public override void BackToFront()
    {
        base.BackToFront();
        m_AccountTabRdr?.BackToFront();
    }

    /// <summary>Moves the controls of the small picture like those of the match.</summary>
    public void SetImposterMarginPBInterface()
    {
        if (m_ImposterPawBrawlUI == null) return;
        float x = (MainSave.GameplayInterfaceMargin - 0.5f) * c_MarginWidth;
        (m_ImposterPawBrawlUI.OffsetMin, m_ImposterPawBrawlUI.OffsetMax) = (new(x, 0), new(-x, 0));
    }

    /// <param name="mirrored">The picture goes.</param>
    public void PlayImposterAnimation(bool mirrored)
    {
        if (m_ImposterInterface == null) return;
        if (!mirrored) m_ImposterInterface.SetActive(true);
        AnimActivator.PlayAnimations(m_ImposterInterface, c_BumpImposter, mirrored, () => { if (mirrored) m_ImposterInterface.Live()?.SetActive(false); });
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        if (FindGameObject(out var picture, "ImposterInterface", setActive: false))
        {
            (m_ImposterInterface, m_ImposterPawBrawlUI) = (picture, picture.Find("PawBrawlUI")?.Get<Area>());
            SetImposterMarginPBInterface();
        }
        // Before the tabs are counted.
        if (IsInMatchOrOnTitle()) m_GuiPrefab!.Find(c_AccountTab)?.SetActive(false);
        if (!LanguageContentTabRenderer.HasChoice) m_GuiPrefab!.Find(c_LanguageTab)?.SetActive(false);
        m_GuiPrefab!.Find(c_Leave)?.SetActive(PawBrawlGameUI.Instance.Live() != null && GameAppState.IsInsidePBPlay);
        if (m_GuiPrefab!.Find("TabsArea") is not { } tabs) return;
        var renderer = AddStateRenderer<TabsRenderer>(tabs);
        renderer.RegisterTabs(panel => CreateContent(renderer, panel));
        m_AccountTabRdr = renderer.TabsContentRenderers.OfType<AccountContentTabRenderer>().FirstOrDefault();
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (button.Name == c_Leave)
        {
            AskToLeave();
            return true;
        }
        if (button.Name == "QuitButton")
        {
            AskToQuit();
            return true;
        }
        if (!button.Name.Contains("Validate") && !button.Name.Contains("Close")) return false;
        CloseWithAnim();
        return true;
    }

    protected override void OnCheatActivated()
    {
        base.OnCheatActivated();
        m_AccountTabRdr?.DisplayDebugLogoutButton();
    }

    /// <summary>With what it costs, if it costs anything.</summary>
    void AskToLeave()
    {
        bool isAlone = MatchmakingData.NetworkGameMode == EGameMode.Single, pays = !isAlone && !MatchmakingData.IsPrivateGame && PBPlayFast.Instance.Live() == null;
        Main.YesNoPopUp(Localization.GetLocalizedText(pays ? "LeaveMatch.Text" : isAlone ? "LeaveMatch.TextAlone" : "LeaveMatch.TextUnpaid"), title: Localization.GetLocalizedText("LeaveMatch.Title"),
            popupVariant: $"PawBrawl/Common/{(pays ? "LeaveMatchPopup" : "LeaveUnpaidMatchPopup")}",
            onCancel: static () => { }, onValidate: () => CloseWithAnim(() => PawBrawlGameUI.Instance.Live()?.StopCurrentGame()));
    }

    /// <summary>Whoever quits leaves a match too.</summary>
    static void AskToQuit() => Main.PopUp(Localization.GetLocalizedText(GameAppState.IsInsidePBPlay ? "QuitGame.InfoMatch" : "QuitGame.Info"), title: Localization.GetLocalizedText("QuitGame.Title"),
        onValidate: World.Quit, onCancel: static () => { }, onClose: static () => { }, popupVariant: "PawBrawl/Common/YesNoBluePopup", yes: Localization.GetLocalizedText("Answer.Quit"), no: Localization.GetLocalizedText("Answer.Stay"));

    static TabsContentRenderer? CreateContent(TabsRenderer tabs, SceneObject panel) =>
        panel.Name.Contains("Gameplay") ? tabs.AddContent<GameplayContentTabRenderer>(panel)
        : panel.Name.Contains("Graphics") ? tabs.AddContent<GraphicsContentTabRenderer>(panel)
        : panel.Name.Contains(c_LanguageTab) ? tabs.AddContent<LanguageContentTabRenderer>(panel)
        : panel.Name.Contains("Audio") ? tabs.AddContent<AudioContentTabRenderer>(panel)
        : panel.Name.Contains(c_AccountTab) ? tabs.AddContent<AccountContentTabRenderer>(panel)
        : null;

    /// <summary>The account stays as it is meanwhile.</summary>
    static bool IsInMatchOrOnTitle() =>
        GameAppState.IsInsidePBPlay || Holds(GameAppState.ActiveSubFsm, EPBAppState.TitleMenu) || Holds(PBMainLobbyPlayAppState.Instance?.StateMachine, EPBAppState.TitleMenu);

    static bool Holds(FSM? machine, object state) => machine?.StateStack.Any(entry => state.Equals(entry.State?.Reference)) == true;
}
