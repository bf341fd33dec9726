using System.Collections.Frozen;
using PawBrawl.App.Boot;
using PawBrawl.App.Cameras;
using PawBrawl.App.Flow;
using PawBrawl.App.League;
using PawBrawl.App.Scenes;
using PawBrawl.App.Screens;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Flow;
using PawBrawl.Menus.Party;
using PawBrawl.Menus.Rewards;
using PawBrawl.Menus.Settings;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Matchmaking;
using PawBrawl.Online.Notices;
using PawBrawl.Online.Session;
using PawBrawl.UI.Looks;
using PawBrawl.UI.Motion;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.Menus.Lobby;

/// <summary>The lobby's home: the player's avatar among his three buddies, what he has won today, and the ways to everything.</summary>
[StateOf<PBMainLobbyPlayAppState>]
public sealed partial class MainMenuLobbyMenuState : BaseMainLobbyMenuState
{
    const string c_HubButtonName = "HubButton", c_PrivateRoomButton = "PrivateRoomButton", c_LoadoutButton = "LoadoutButton", c_AfterFading = "AfterFading", c_ConfirmationTogglePopupPath = "PawBrawl/Common/YesNoToggleBluePopup";

    /// <summary>Seconds for which the lobby waits for the league's data before the player may go on.</summary>
    const float c_LongestWait = 3;

    /// <summary>Seconds for a first look at the lobby, before gifts cover it.</summary>
    const float c_FirstLook = 1.5f;

    /// <summary>Seconds until somebody who did not answer is asked again.</summary>
    const float c_AskAgainAfter = 5;

    static readonly FrozenDictionary<string, EPBAppState> s_Ways = new Dictionary<string, EPBAppState>
    {
        ["ZenithButton"] = EPBAppState.LeagueMenu, ["ContactButton"] = EPBAppState.FriendList, ["FashionButton"] = EPBAppState.FashionMenu,
        [c_LoadoutButton] = EPBAppState.BuddiesSelectionTeamMenu, [c_PrivateRoomButton] = EPBAppState.PartySelection,
    }.ToFrozenDictionary();

    /// <summary>Buttons that stay hidden, as there is nothing to play behind them yet.</summary>
    static readonly string[] s_WaysToCome = ["NewsButton"];

    static readonly Color m_SkyColor = Color.Parse("1D8ADB00");

    static FullProfileData? s_LevelPlayerProfile;

    BannerAvatarRenderer? m_BannerRenderer;
    CanvasGroup? m_Controls;
    SceneObject? m_InPartyText;
    Routine? m_AskAgain;
    bool m_HasWaited;

    /// <summary>When the player gets what is due to him, if nothing lies over the lobby.</summary>
    double m_GiftsAt;

    /// <summary>The shop lies over the hub. When it closes, the tour of the lobby goes on from here.</summary>
    bool m_IsShopOpened;

    public MainMenuLobbyMenuState() : base(EPBAppState.MainMenuLobby) => (m_HasBackButton, m_HasCollectables, m_HasMailButton, m_HasHomeButton, m_HasRedDot) = (false, true, true, false, true);

    public Action? OnPlayBtnClicked { get; set; }
    public Action? OnChangeBuddiesBtnClicked { get; set; }
    public Action? OnNewsBtnClicked { get; set; }
    public Action? OnShopBtnClicked { get; set; }
    public Button? HubButton { get; private set; }

    /// <summary>The black is lifted and gifts are given: the player can use the hub.</summary>
    internal bool HasBegun { get; private set; }

    /// <summary>The player is past his lessons and first match. Before that he is not asked whether he wants notices.</summary>
    static bool KnowsTheGame => !PBFTUEManager.FTUEEnabled && ClientPlayFabManager.ReadOnlyUserData is { BattleCount: > 0 };

    bool HearsButtons => s_SeasonsPopUpShown || m_HasWaited || ZenithLeagueDataManager.Instance.IsDataReceived;

    /// <summary>Shown to the player when the hub opens next.</summary>
    public static void RegisterErrorMessage(string? message, string? detail) => LobbyNotice.RegisterErrorMessage(message, detail);

    /// <summary>For a logout: what was kept of this player must not be shown to the next.</summary>
    internal static void ForgetPlayer() => (s_SeasonsPopUpShown, s_LevelPlayerProfile, s_LvlUpData, s_WinsOfDayData) = (false, null, null, null);

    public override void Enter()
    {
        m_DisabledButtonsNamesInParty.Clear();
        m_DisabledButtonsNamesInParty.AddRange([c_HubButtonName, c_PrivateRoomButton, "AdventureButton", "PlayButton"]);
        LightingSettingsHelper.ClearSkyBox();
        if (CameraManager.Camera is { } camera) camera.Background = m_SkyColor;
        (HasBegun, m_HasWaited, m_HasAskedForNextSeason, m_WatchesSeason, m_NextDay, m_GiftsAt) = (false, false, false, false, null, double.MaxValue);
        base.Enter();
        var next = ReadValue(EStateExchange.EPBAppStateAfterLoadingPbMainLobbyScene, EPBAppState.MainMenuLobby);
        WriteValue(EStateExchange.EPBAppStateAfterLoadingPbMainLobbyScene, EPBAppState.MainMenuLobby);
        if (next != EPBAppState.MainMenuLobby && Fsm!.IsStateRegistered(next))
        {
            GoToState(next);
            return;
        }
        if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.PlayMusic(EFmodEvent.PawBrawl_Music_Menu, c_FadeTime, "MenuName", "Main");
        LockedBlackFadeOut(Begin, useDelayFromUnlockInputs: true);
    }

    public override void Exit()
    {
        base.Exit();
        FusionPartyManager.OnPartyLeft -= InitializeHub;
        LightingSettingsHelper.ResetSkyBox();
        (s_LevelPlayerProfile, m_BannerRenderer, HubButton) = (null, null, null);
        if (ZenithLeagueDataManager.IsInstanciated)
        {
            ZenithLeagueDataManager.Instance.OnSeasonInitialized -= CheckSeason;
            ZenithLeagueDataManager.Instance.OnSeasonInitalizationError -= CheckSeason;
        }
        RemovePlatform();
    }

    public override void FrontToBack()
    {
        base.FrontToBack();
        m_IsShopOpened = GameFsm?.TopStateReference is EPBAppState.EssentialShop;
    }

    public override void BackToFront()
    {
        base.BackToFront();
        if (m_IsShopOpened) SendDataToFTUEUI();
    }

    public override void Update()
    {
        base.Update();
        if (m_Controls != null && m_Controls.Interactable != HearsButtons) m_Controls.Interactable = HearsButtons;
        if (m_InPartyText != null && PartyReactiveButtons.IsInParty?.Invoke() is { } isInParty && isInParty != m_InPartyText.Active) m_InPartyText.SetActive(isInParty);
        CheckNextDay();
        CheckSeasonsEnd();
        if (!Main.CanCheatUI() || !World.Get<InputDevices>().IsHeld(EKey.P)) return;
        PlayFabQosHelper.ResetRegionLatencies();
        PlayFabQosHelper.TestForBestRegionLatency();
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (World.Clock.RealTime < m_GiftsAt) return;
        m_GiftsAt = double.MaxValue;
        FTUERewards.GrantFTUEReward(ClientPlayFabManager.TitleData is { } rules ? rules.FTUERewards ?? [] : null, InitializeHub);
    }

    protected override void OnPrefabLoaded(string name)
    {
        base.OnPrefabLoaded(name);
        foreach (var (button, screen) in s_Ways) Show(button, Fsm!.IsStateRegistered(screen));
        foreach (string button in s_WaysToCome) Show(button, false);
        if (ClientPlayFabManager.TitleData?.EnablePrivateRoom != true) Show(c_PrivateRoomButton, false);
        m_Controls = m_GuiPrefab!.Find("Safe")?.GetOrAdd<CanvasGroup>();
        HubButton = m_GuiPrefab.Find(c_HubButtonName)?.Get<Button>();
        m_InPartyText = m_GuiPrefab.Find("InPartyText");
        if (m_GuiPrefab.Find("MainLobbyBanner") is { } banner)
        {
            m_BannerRenderer = AddStateRenderer<BannerAvatarRenderer>(banner);
            m_BannerRenderer.OnRankButtonClicked += () => GoToState(EPBAppState.LeagueMenu);
            ShowLevel();
        }
        FindDayWins();
        PlaceCharacters();
    }

    protected override void OnEnterAnimationHasEnded()
    {
        base.OnEnterAnimationHasEnded();
        AnimActivator.PlayAnimations(m_GuiPrefab, c_AfterFading);
    }

    protected override bool OnUIButton(Button button)
    {
        if (base.OnUIButton(button)) return true;
        if (!HearsButtons) return false;
        string name = button.Name;
        if (name.Contains("NewsButton")) OnNewsBtnClicked?.Invoke();
        else if (name.Contains("ShopButton"))
        {
            OnShopBtnClicked?.Invoke();
            GameAppState.ActiveSubFsm?.SetState(EPBAppState.EssentialShop, FSM.EQueue.Push, FSM.EStack.Push, true);
        }
        else if (name.Contains("AdventureButton")) GameManager.Instance.Live()?.ChangeScene(EGameScene.PBVivuvevIvovaruva);
        else if (name == c_HubButtonName) GameManager.Instance.Live()?.ChangeScene(EGameScene.Overworld);
        else if (name.Contains("PlayButton")) Play();
        else if (name.Contains("Settings")) GoToSettingsState();
        else if (name == "DayWins") ShowDayGifts();
        else if (s_Ways.TryGetValue(name, out var screen))
        {
            if (name == c_LoadoutButton) OnChangeBuddiesBtnClicked?.Invoke();
            GoToState(screen);
        }
        else return false;
        return true;
    }

    void Play()
    {
        OnPlayBtnClicked?.Invoke();
        if (PBFTUEManager.FTUEBotGameEnabled && PBFTUEManager.IsFirstGameVSBot) PBFTUEManager.LaunchGameVsBot();
        else
        {
            m_LendsPlatform = true;
            GoTo(EPBAppState.MainMenuLobbyMatching);
        }
    }

    void GoToState(EPBAppState next)
    {
        if (!Fsm!.IsStateRegistered(next)) return;
        var fsm = Fsm;
        CloseImmediatly();
        fsm.SetState(next, FSM.EStack.Clear);
    }

    void Show(string part, bool show) => m_GuiPrefab.Live()?.Find(part)?.SetActive(show);

    /// <summary>What is waiting for the player, once he can see it.</summary>
    void Begin()
    {
        if (!Active) return;
        if (PBFTUEManager.HaveToGrantReward) m_GiftsAt = World.Clock.RealTime + c_FirstLook;
        else InitializeHub();
    }

    void InitializeHub()
    {
        if (!Active) return;
        HasBegun = true;
        UnfinishedMatch.Tell();
        // When the player cannot join his party again, he stays in the hub, and the rest of this method runs then.
        FusionPartyManager.OnPartyLeft -= InitializeHub;
        FusionPartyManager.OnPartyLeft += InitializeHub;
        if (PartyTrip.Return()) return;
        FusionPartyManager.OnPartyLeft -= InitializeHub;
        LobbyNotice.Show();
        UnfinishedParty.Offer();
        AmplitudeAnalytics.Instance.SendMainLobbyScreenViewed();
        CheckPerformance();
        if (MainSave.HasSeenPushNotifcation == -1 && KnowsTheGame) AskForNotificationPermission(static answer =>
        {
            MainSave.HasSeenPushNotifcation = answer;
            // Who was asked is not asked again, however the game ends.
            MainSave.ForceSave();
        });
        CheckSeason();
        ZenithLeagueDataManager.Instance.OnSeasonInitialized += CheckSeason;
        ZenithLeagueDataManager.Instance.OnSeasonInitalizationError += CheckSeason;
        CoroutineManager.Delay(c_LongestWait, () => m_HasWaited = true);
        AskForLevel();
        m_BannerRenderer?.SetPlayerRankData();
        RequestRewards();
    }

    /// <summary>Asks again until the level is known, as none is shown before.</summary>
    void AskForLevel()
    {
        if (!Active) return;
        MainLobbyGraphQLRequestsManager.QueryGetPrivateProfile(profile =>
        {
            s_LevelPlayerProfile = profile;
            if (profile?.Level is { } level) PawBrawlGameManager.UserLevelCacheDic[ClientPlayFabManager.PlayFabId] = level;
            ShowLevel();
        }, () =>
        {
            TQLog.Warning("Failed to get private profile data => QueryGetPrivateProfile");
            CoroutineManager.StopCoroutine(m_AskAgain); // of an earlier visit
            m_AskAgain = CoroutineManager.DelayRealtime(c_AskAgainAfter, AskForLevel);
        });
    }

    void ShowLevel()
    {
        if (m_BannerRenderer == null || s_LevelPlayerProfile is not { Level: { } level, ProgressForNextLevel: { } progress } profile) return;
        m_BannerRenderer.SetFullProfileData(profile);
        m_BannerRenderer.SetLevel(level, progress);
        m_BannerRenderer.PlayShowingBarAnimations();
    }

    void CheckPerformance()
    {
        if (MainSave.QualityLevel == EQualityLevel.Low || MainSave.DontAskQuality || !PawBrawlGameManager.IsGameRunningSlow) return;
        SettingsState.DontAskGraphics(true);
        Main.PopUp(Localization.GetLocalizedText("LowPerformanceWarningText"), title: Localization.GetLocalizedText("LowPerformanceWarningTitle"), onValidate: () =>
        {
            GoToSettingsState();
            PawBrawlGameManager.ResetLowPerfTracker();
        }, onCancel: PawBrawlGameManager.ResetLowPerfTracker, onClose: PawBrawlGameManager.ResetLowPerfTracker, popupVariant: c_ConfirmationTogglePopupPath, toggleText: Localization.GetLocalizedText("LowPerformanceToggleText"), toggleState: true,
            onToggle: SettingsState.DontAskGraphics, yes: Localization.GetLocalizedText("MainMenuLobby.Settings"), no: Localization.GetLocalizedText("Answer.NotNow"));
    }

    /// <param name="onAnswer">1 for yes, 0 for no.</param>
    public static void AskForNotificationPermission(Action<int>? onAnswer)
    {
        Main.YesNoPopUp(Localization.GetLocalizedText("AskNotificationPopupDesc"), title: Localization.GetLocalizedText("AskNotificationPopupTitle"), onValidate: () =>
        {
            if (!IPushNotificationSystem.Instance.IsNull()) IPushNotificationSystem.Instance!.RequestPermission(IPushNotificationSystem.Instance.SetPushNotificationsEnabled);
            onAnswer?.Invoke(1);
        }, onCancel: () =>
        {
            if (!IPushNotificationSystem.Instance.IsNull()) IPushNotificationSystem.Instance!.SetPushNotificationsEnabled(false);
            Main.PopUp(Localization.GetLocalizedText("NotificationsTurnedOffWarning"), title: " ", onValidate: static () => { }, onClose: static () => { }, popupVariant: "PawBrawl/NotificationsOffPopup");
            onAnswer?.Invoke(0);
        }, popupVariant: "PawBrawl/AskNotificationsPermissionPopup");
    }
}
