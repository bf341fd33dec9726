using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Data.Saves;
using PawBrawl.Online.Session;
using PawBrawl.Services.Screens;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.App.Scenes;

/// <summary>Builds around a scene that was started by itself what the boot and core scenes build otherwise.</summary>
public partial class GameManager
{
    const string c_LoadingScreen = "Common/PBLoadingScreen";

    const float c_LongestLogin = 5;

    [Setting] bool m_ForceLoadSavesStandalone = true;

    /// <summary>Signs in before the scene begins. Needs services that run already.</summary>
    [Setting] bool m_StandalonePlayfabAutoConnect;
    [Setting] EPlayFabAuthenticationTypes m_StandalonePlayfabAuthType = EPlayFabAuthenticationTypes.Guest;
    [Setting] string m_StandalonePlayfabEmailAccount = "";
    [Setting] string m_StandalonePlayfabPasswordAccount = "";

    protected virtual void StandaloneAddressableLoadingAdditional() { }

    protected virtual void HandleStandaloneGameAppState()
    {
        TQLog.Log($"Load default environment: {EBuildVersionEnvironment.Development}");
        TQSettings.LoadInstance(EBuildVersionEnvironment.Development);
        if (m_ForceLoadSavesStandalone)
        {
            Object.GetOrAdd<MainSave>();
            Object.GetOrAdd<ProgressionSave>();
        }
        ComponentContainer.AddTQComponent<GraphQLManagerPawBrawl>();
        Localization.MissingCase = EMissingTextBehaviour.DisplayKey;
        if (m_StandalonePlayfabAutoConnect) HandleStandalonePlayfabAutoLogin(StartStandaloneScene);
        else StartStandaloneScene();
    }

    void StartStandaloneScene()
    {
        var fsm = new FSM("StandaloneGameManager");
        fsm.Initialize();
        fsm.RegisterState(new GameAppState());
        fsm.SetState(EAppState.Game);
        ComponentContainer.AddExistingTQComponent(fsm);
        CoroutineManager.DelayUntil(static () => GameAppState.ActiveSubFsm != null, () => GameAppState.ActiveSubFsm!.SetState(GameScene));
        CoroutineManager.DelayOneFrame(CreateScreens);
    }

    /// <param name="done">Called once, after 5 seconds at the latest.</param>
    void HandleStandalonePlayfabAutoLogin(Action done)
    {
        if (ClientPlayFabManager.Instance == null || ClientPlayFabManager.AuthenticationModule is not { } module)
        {
            done();
            return;
        }
        bool hasAnswered = false;
        (module.Email, module.Password, module.ForceRememberMeOff) = (m_StandalonePlayfabEmailAccount, m_StandalonePlayfabPasswordAccount, true);
        module.AuthenticationSuccess += OnSuccess;
        module.AuthenticationError += OnError;
        module.Authenticate(m_StandalonePlayfabAuthType);
        double timeOut = World.Clock.RealTime + c_LongestLogin;
        CoroutineManager.DelayUntil(() => hasAnswered || World.Clock.RealTime > timeOut, done);

        void OnSuccess(LoginResult result)
        {
            TQLog.Log("Playfab connexion success!");
            End();
        }

        void OnError(PlayFabError error)
        {
            TQLog.Error("Playfab connexion error: " + error.ErrorMessage);
            End();
        }

        void End()
        {
            hasAnswered = true;
            module.ForceRememberMeOff = false;
            module.AuthenticationSuccess -= OnSuccess;
            module.AuthenticationError -= OnError;
        }
    }

    static void CreateScreens()
    {
        if (World.Scenes.Get<BlackFader>() == null) new SceneObject("BlackFader").Add<BlackFader>();
        if (!LoadingScreen.IsInstanciated && AssetLoader.LoadAsset<SceneObject>(EBundle.UI, c_LoadingScreen, instantiate: true) is var screen && screen.IsValid(c_LoadingScreen))
            screen!.SetParent(Finder.FindRoot(ERoot.Canvas), keepWorld: false);
    }

    void StandaloneAddressableLoading()
    {
        Main.LoadPersistantAssetPackages(_ => Localization.LoadFirstLanguage(MainSave.SmartLanguage));
        StandaloneAddressableLoadingAdditional();
        var packages = ScenePackages.Of(GameScene);
        AssetLoader.LoadAssetPackageAsync(_ =>
        {
            if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.BankManager.LoadBundleList([.. packages.Cast<object>()]);
            HandleStandaloneGameAppState();
        }, persistent: false, packages);
    }
}
