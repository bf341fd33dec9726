using PawBrawl.App.Boot;

namespace PawBrawl.App.Flow;

/// <summary>Fades out picture and sound, unloads the scene, and lets go of the packages that the next one does not need.</summary>
[StateOf<GameAppState>]
public sealed class UnloadingState() : GameState(EGameState.Unloading)
{
    const string c_UnloadSceneName = "UnloadSceneTrick";
    const float c_UnloadFadeTime = 0.25f;

    int m_FadesToWaitFor;

    public override void Enter()
    {
        base.Enter();
        m_FadesToWaitFor = 2;
        LockedBlackFadeIn(EndFade, c_UnloadFadeTime);
        FadeOutAudio(EndFade);
    }

    /// <summary>It ends by itself.</summary>
    public override bool CanMoveTo(FSMState? nextState) => false;

    /// <summary>A match server keeps all: it plays the same scenes again and again, and has its players waiting while it loads.</summary>
    public static void UnloadAssetsPackages(string sceneName)
    {
        if (World.Options.IsServer) return;
        var needed = ScenePackages.Of(ReadValue(EStateExchange.SceneToLoad, DC_Launcher.SceneToLoad)).Select(b => b.ToString()).ToHashSet();
        foreach (string package in AssetLoader.GetAllLoadedPackages().Select(p => p.ToString()!).Distinct().Where(p => !needed.Contains(p)).ToArray())
        {
            AssetLoader.UnloadAssetPackage(package);
            if (FmodAudioPlayer.IsInstanciated) FmodAudioPlayer.Instance.BankManager.UnloadBundle(package);
        }
    }

    /// <summary>Sounds that end already, as they went with the picture, are not waited for again.</summary>
    public static void FadeOutAudio(Action? onEnd = null)
    {
        var buses = LoadingState.GetAudioBusesReseted().Where(static bus => FmodAudioPlayer.Instance.GetBus(bus) is not { IsLocked: true }).ToArray();
        int fading = buses.Length;
        if (fading == 0) onEnd?.Invoke();
        foreach (var bus in buses)
            FmodAudioPlayer.Instance.FadeOutBus(bus, c_UnloadFadeTime, lockBus: true, () => { if (--fading == 0) onEnd?.Invoke(); });
    }

    void EndFade()
    {
        if (--m_FadesToWaitFor == 0) OnPlayFadeEnded();
    }

    void OnPlayFadeEnded()
    {
        string old = World.Scenes.Active.Name;
        World.Scenes.SetActive(World.Scenes.Create(c_UnloadSceneName));
        AssetLoader.UnloadSceneAsync(old, _ =>
        {
            try { UnloadAssetsPackages(old); }
            finally { CloseImmediatly(); }
        });
    }
}
