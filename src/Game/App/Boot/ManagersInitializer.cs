/*
 * Sets the path of the sheets, wakes input and starts the download of the asset bundles. OnCreate
 * does the setup and, in a standalone scene, starts the download at once; otherwise OnStart does.
 * After the download Main loads the persistent packages, and then the first language is loaded.
 * Static state lets later instances skip all this.
 */
using PawBrawl.App.Scenes;
using PawBrawl.Data.Saves;
using PawBrawl.Services.Input;
using PawBrawl.Services.Platform;
using PawBrawl.Services.Screens;

namespace PawBrawl.App.Boot;

/// <summary>Gets sheets, input and packages ready. Works once in a run.</summary>
public sealed class ManagersInitializer : TQBehaviour
{
    internal const string c_Sheets = "RapidSheetData/RSD_PawBrawl";

    static readonly EBundle[] s_CommonBundles =
        [EBundle.Static, EBundle.UI, EBundle.Common, EBundle.Buddies, EBundle.AvatarSkinInGame, EBundle.AvatarSkinInLobby, EBundle.Characters,
        EBundle.BuddySkinInGame, EBundle.BuddySkinInLobby, EBundle.MainMenu];

    static bool s_Initialized;

    /// <summary>
    /// Marks the instance that did the setup. OnStart cannot ask s_Initialized, which is true by
    /// then for later instances too.
    /// </summary>
    bool m_IsFirst;

    static List<object> GetCommonBundlesToDownload() => [.. s_CommonBundles.Cast<object>()];

    static List<object> GetCorelinkBundlesToDownload() =>
        [.. GetCommonBundlesToDownload(), EBundle.Overworld, EBundle.Bosses, EBundle.ActionWorld, EBundle.Battle, EBundle.Skills, EBundle.Status];

    static List<object> GetPawBrawlBundlesToDownload() =>
        [.. GetCommonBundlesToDownload(), EBundle.PawBrawl, EBundle.Prototype, EBundle.LDFTUE, EBundle.LD04, EBundle.LD03, EBundle.LD02CrystalPathVariant,
        EBundle.LD02, EBundle.DebugMap, EBundle.PB_MetaGames];

    /// <summary>
    /// The language is loaded whether or not the persistent packages arrived, as the callback
    /// ignores its argument.
    /// </summary>
    public static void StartDownload() => DownloadAssets(false, () => Main.LoadPersistantAssetPackages(_ => Localization.LoadFirstLanguage(MainSave.SmartLanguage)));

    /// <param name="downloadCorelink">The packages of the overworld and its modes instead of the arena's.</param>
    public static void DownloadAssets(bool downloadCorelink, Action? callback) =>
        DownloadGivenAssets(downloadCorelink ? GetCorelinkBundlesToDownload() : GetPawBrawlBundlesToDownload(), callback);

    /// <summary>
    /// With a null or empty list it warns and calls back at once, so a caller that waits for the
    /// callback is not stuck.
    /// </summary>
    public static void DownloadGivenAssets(List<object>? bundles, Action? callback)
    {
        if (bundles is not { Count: > 0 })
        {
            TQLog.Warning("Warning! No Bundles to download, but method called.");
            callback?.Invoke();
            return;
        }
        AssetLoader.DownloadAssetsBundles(bundles, _ =>
        {
            LoadingScreen.Instance.HideDownloadScreen();
            // Shown again before the callback, which may go on to load packages.
            LoadingScreen.Instance.ShowWithProgressBar(useDelay: false);
            callback?.Invoke();
        }, LoadingScreen.Instance.UpdateDownloadSize);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        ReceivesUpdates = false;
        if (s_Initialized) return;
        m_IsFirst = true;
        TimeProfiler.ActivateTimeProfiler();
        RSD.SetRSDPath(c_Sheets);
        // Stays false if either manager is missing, so the next instance goes through the setup
        // again.
        s_Initialized = InputManager.Instance != null && CheatActivator.Instance != null;
        // Has to come before StandaloneScene is read, here and in OnStart, as it decides which of
        // the two starts the download.
        BaseSceneManager.DetectStandaloneScene();
        if (BaseSceneManager.StandaloneScene) StartDownload();
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (m_IsFirst && !BaseSceneManager.StandaloneScene) StartDownload();
    }
}
