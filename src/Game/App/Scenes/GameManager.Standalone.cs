using PawBrawl.App.Boot;
using PawBrawl.App.Flow;
using PawBrawl.Backend.Client;
using PawBrawl.Data.Saves;
using PawBrawl.Services.Screens;
using Tarvo.Data.PawBrawl;

namespace PawBrawl.App.Scenes;

/// <summary>Builds around a scene that was started by itself what the boot and core scenes build otherwise.</summary>
public partial class GameManager
{
    const string c_LoadingScreen = "Common/PBLoadingScreen";

    [Setting] bool m_ForceLoadSavesStandalone = true;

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
        Localization.MissingCase = EMissingTextBehaviour.DisplayKey;
        var fsm = new FSM("StandaloneGameManager");
        fsm.Initialize();
        fsm.RegisterState(new GameAppState());
        fsm.SetState(EAppState.Game);
        ComponentContainer.AddExistingTQComponent(fsm);
        CoroutineManager.DelayUntil(static () => GameAppState.ActiveSubFsm != null, () => GameAppState.ActiveSubFsm!.SetState(GameScene));
        CoroutineManager.DelayOneFrame(CreateScreens);
    }

    static void CreateScreens()
    {
        if (World.Scenes.Get<BlackFader>() == null) new SceneObject("BlackFader").Add<BlackFader>();
        if (!LoadingScreen.IsInstanciated && AssetLoader.LoadAsset<SceneObject>(EBundle.UI, c_LoadingScreen, instantiate: true) is var screen && screen.IsValid(c_LoadingScreen))
            screen!.SetParent(Finder.FindRoot(ERoot.Canvas), keepWorld: false);
    }

    void StandaloneAddressableLoading()
    {
        Main.LoadPersistantAssetPackages(_ => Localization.LoadLanguage(MainSave.SmartLanguage));
        StandaloneAddressableLoadingAdditional();
        var packages = ScenePackages.Of(GameScene);
        AssetLoader.LoadAssetPackageAsync(_ =>
        {
            if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.BankManager.LoadBundleList([.. packages.Cast<object>()]);
            HandleStandaloneGameAppState();
        }, persistent: false, packages);
    }
}
