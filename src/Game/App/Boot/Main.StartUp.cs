/*
 * Brings up the online services, the persistent packages and the game's state machine, and sends
 * the player back when something fails. OnStart subscribes to events and asks for the packages;
 * only when InitMain hears that they are loaded do the base start, the state machine, the
 * components, the saved settings and the sheets follow. InitializeApplication calls
 * StartApplication in turn, which registers the states and enters the game. Later events either
 * push the NoConnection state or lead back to the lobby. StopListening has to match the event
 * subscriptions in OnStart.
 */
using PawBrawl.App.Cameras;
using PawBrawl.App.Flow;
using PawBrawl.App.Scenes;
using PawBrawl.App.Screens;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Graphics;
using PawBrawl.Online.Advertising;
using PawBrawl.Online.Analytics;
using PawBrawl.Online.Boot;
using PawBrawl.Online.Notices;
using PawBrawl.Online.Session;
using PawBrawl.Services.Input;
using PawBrawl.Services.Screens;
using PawBrawl.UI.Controls;
using PawBrawl.UI.Layout;

namespace PawBrawl.App.Boot;

public sealed partial class Main
{
    const float c_NoticeTime = 4;

    /// <summary>
    /// The asset loader and the sound banks both take this list, so a bundle added here is asked
    /// for in both.
    /// </summary>
    static readonly EBundle[] s_PersistantBundles = [EBundle.Static, EBundle.Common, EBundle.UI];

    /// <summary>Packages that stay for the whole run, and their sounds.</summary>
    /// <param name="callback">Told whether all of them are there.</param>
    public static void LoadPersistantAssetPackages(Action<bool>? callback)
    {
        // A scene run on its own gets no loading screen.
        if (!BaseSceneManager.StandaloneScene) LoadingScreen.Instance.ShowWithProgressBar();
        AssetLoader.LoadAssetPackageAsync(isLoaded =>
        {
            // The sound banks are asked for before the callback runs, and also when isLoaded is
            // false.
            if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.BankManager.LoadBundleList([.. s_PersistantBundles.Cast<object>()]);
            callback?.Invoke(isLoaded);
        }, persistent: true, s_PersistantBundles);
    }

    /// <summary>
    /// Does not call base.OnStart: InitMain does so once the packages are there.
    /// </summary>
    protected override void OnStart()
    {
        GraphQLManagerPawBrawl.PlaceTaken += AskInLobby;
        QuietSignIn.Refused += ReturnToLobby;
        // An option of true or false replaces the saved choice before the two analytics services
        // start; null leaves the save as it is.
        if (World.Options.Reports is { } wish) MainSave.AllowsReports = wish;
        AmplitudeAnalytics.Instance.InitializeAmplitude();
        AppsFlyerManager.Instance.InitializeAppsFlyer();
        ClientPlayFabManager.LoginSuccess += OnPlayfabLoginSuccess;
        InternetConnectivityManager.OnConnectionLost += OnConnectionLost;
        FSM.ExceptionThown += Report;
        CameraManager.OnUICameraChanged += SortScreens;
        CheatActivator.ConfigureSequence(m_CheatSequence);
        CheatActivator.Instance.TQActive = AreCheatsAtHand;
        // The notices, heartbeat and polling below do not wait for InitMain.
        LoadPersistantAssetPackages(InitMain);
        if (!World.Options.IsServer && IPushNotificationSystem.Instance is { } notices)
        {
            notices.Initialize();
            // The notice is dropped when no live MenuNotificationManager exists.
            OneSignalManager.ShowInGame = static text => MenuNotificationManager.Instance.Live()?.ShowNotification(text, c_NoticeTime, ECanvasSortingLayer.AnnouncementUI);
        }
        GraphQLManagerPawBrawl.StartGlobalHeartbeat();
        GraphQLManagerPawBrawl.StartPollingCheckForNFTSkinsUpdate();
        GraphQLManagerPawBrawl.StartPollingForNewMails();
    }

    /// <summary>
    /// Called when this object is destroyed. Report and OnConnectionLost are bound to it, so events
    /// left connected would go on calling a dead Main.
    /// </summary>
    void StopListening()
    {
        GraphQLManagerPawBrawl.PlaceTaken -= AskInLobby;
        QuietSignIn.Refused -= ReturnToLobby;
        ClientPlayFabManager.LoginSuccess -= OnPlayfabLoginSuccess;
        InternetConnectivityManager.OnConnectionLost -= OnConnectionLost;
        FSM.ExceptionThown -= Report;
        CameraManager.OnUICameraChanged -= SortScreens;
    }

    static void OnPlayfabLoginSuccess(LoginResult result) => AmplitudeAnalytics.Instance.UpdatePlayerInfoOnPlayerLogIn(result.PlayFabId);

    /// <summary>What covers everything stays above what another camera draws.</summary>
    static void SortScreens(Camera? camera)
    {
        LoadingScreen.SortAgain();
        BlackFader.UpdateSortingOrder();
    }

    /// <summary>
    /// On failure the machine gets no states and m_HasGame stays false, so OnUpdate does not try to
    /// restart a game that never began.
    /// </summary>
    void InitMain(bool isLoaded)
    {
        if (!isLoaded)
        {
            // The log says which; nothing can go on without them.
            LoadingScreen.Instance.Show(Localization.GetLocalizedText("Boot.FilesFailed"));
            return;
        }
        base.OnStart();
        // StartApplication runs inside this call, so the Game state has been requested before the
        // components below are added.
        InitializeApplication();
        ComponentContainer.AddTQComponent<TQAds>();
        // Set before the component is added, so that it can be read from the component's first
        // moment.
        TQAnalytics.Market = Market.ToString();
        ComponentContainer.AddTQComponent<TQAnalytics>();
        ComponentContainer.AddTQComponent<GraphQLManagerPawBrawl>();
        if (!World.Options.IsServer)
        {
            ComponentContainer.AddTQComponent<PartyInvitations>();
            ComponentContainer.AddTQComponent<FullDiskNotice>();
            // Added in either case, but told to sign in here only when online and bound for
            // another scene than the lobby. If no scene was written, the default None leaves
            // signing in to the screens.
            var signIn = ComponentContainer.AddTQComponent<QuietSignIn>();
            // Whoever begins elsewhere passes by the screens that sign players in.
            if (SwitchEnvironment.IsOnline && FSMState.ReadValue(EStateExchange.SceneToLoad, EGameScene.None) is not (EGameScene.None or EGameScene.PBMainLobby)) signIn.SignIn();
        }
        Localization.LoadFirstLanguage(MainSave.SmartLanguage);
        ApplySavedSettings();
        TimeRSD.Init();
        NavConfRSD.Init();
        PawBrawlClassRSD.Init();
        BuddyStatsRSD.Init();
        MatchSettingsRSD.Init();
        BotSituationRSD.Init();
        SettingsRSD.Init();
        if (FmodAudioPlayer.IsInstanciated) SoundVolumeRSD.Init();
    }

    /// <summary>A scene's state that crashed takes the game with it. The player begins again in the lobby.</summary>
    void RestartGame()
    {
        // Written before the state is set, so the new Game state does not go back to the scene
        // that crashed.
        FSMState.WriteValue(EStateExchange.SceneToLoad, World.Options.IsServer ? EGameScene.PBServer : EGameScene.PBMainLobby);
        base.ApplicationFsm.SetState(EAppState.Game);
    }

    /// <summary>
    /// A muted bus gets 0 while the saved volume is kept: with NoMusic set and MusicVolume 0.7 the
    /// bus plays at 0, and at 0.7 again once the mute is gone and this runs.
    /// </summary>
    static void ApplySavedSettings()
    {
        if (!FmodAudioPlayer.IsInstanciated) return;
        var player = FmodAudioPlayer.Instance;
        SetVolume(player.BusMaster, MainSave.NoMasterSound, MainSave.MasterVolume);
        SetVolume(player.BusEffects, MainSave.NoSound, MainSave.SoundVolume);
        SetVolume(player.BusMusic, MainSave.NoMusic, MainSave.MusicVolume);

        static void SetVolume(FmodBusHandler? bus, bool isMuted, float volume)
        {
            if (bus != null) bus.Volume = isMuted ? 0 : volume;
        }
    }

    /// <summary>
    /// Called by InitializeApplication. With any start state but Game and PBDebug it only logs an
    /// error, and m_HasGame stays false, which also keeps RestartGame from running.
    /// </summary>
    protected override void StartApplication()
    {
        base.ApplicationFsm.RegisterStatesOf<Main>();
        m_HasGame = DC_Launcher.StartState is EStartState.Game or EStartState.PBDebug;
        if (m_HasGame) base.ApplicationFsm.SetState(EAppState.Game);
        else TQLog.Error("Unhandled Start State: " + DC_Launcher.StartState);
        // A loss told before the states were registered was dropped by the first check in
        // OnConnectionLost, so the connection is looked at once more.
        if (InternetConnectivityManager.IsConnected == false) OnConnectionLost();
    }

    /// <summary>
    /// Does nothing while the state is unregistered, already running or next in line, so several
    /// losses in a row push it only once.
    /// </summary>
    void OnConnectionLost()
    {
        var fsm = base.ApplicationFsm;
        if (!fsm.IsStateRegistered(EPBAppState.NoConnection) || fsm.IsStateRunning(EPBAppState.NoConnection) || fsm.IsNextState(EPBAppState.NoConnection)) return;
        fsm.SetState(EPBAppState.NoConnection, FSM.EStack.Push);
    }

    /// <summary>
    /// The flag is set before the way back begins, so it is there when the lobby opens. A refused
    /// quiet sign-in calls ReturnToLobby without it.
    /// </summary>
    static void AskInLobby()
    {
        QuietSignIn.MustAsk = true;
        ReturnToLobby();
    }

    /// <summary>Its first screen signs the player in again, or tells him why not. A scene that is just leaving or coming is waited for.</summary>
    static void ReturnToLobby() => CoroutineManager.DelayUntil(static () => GameManager.Instance is { GameEnd: EGameEnd.Count },
        static () => GameManager.Instance!.ChangeScene(EGameScene.PBMainLobby), mode: ECoroutinePersistanceMode.Persistent);
}
