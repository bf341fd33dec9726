/*
 * Opens each package from one file and keeps it in a TQBundle, whose state steers everything:
 * Unloaded, Loading, then Loaded or Failed. LoadAssetPackageAsync starts the routine Read, which
 * picks a way to open the file by BundleLoading, waits for that task and sets the final state.
 * LoadAsset gives assets only from a bundle that is Loaded, so callers must wait for the callback
 * first.
 */
using System.Collections;
using PawBrawl.Services.Platform;
using PawBrawl.Services.Web;

namespace PawBrawl.Services.Packages;

/// <summary>
/// Reads packages that come as files, from a folder or the web. Waits for its first user; the game loads by <c>AssetLoader</c>.
/// </summary>
public sealed class AssetBundleLoader : AssetRecordLoader
{
    /// <summary>
    /// "Content" and "Arena" give "Content/Bundles/Arena"; the file has no extension.
    /// </summary>
    const string c_BundlesPathFormat = "{0}/Bundles/{1}";

    public static EBundleLoading BundleLoading { get; set; }

    /// <summary>The folder or web address above "Bundles"; by default the content itself.</summary>
    public string StreamingAssetsPath { get; set; } = "";

    public override void Initialize()
    {
        base.Initialize();
        if (StreamingAssetsPath == "") StreamingAssetsPath = World.Options.ContentFolder;
        World.Scenes.Source = new PackageScenes(World.Scenes.Source, Bundles);
    }

    /// <summary>
    /// A file is read once, however many ask for it: those who come during the reading are added to
    /// OnEndLoading. A bundle that is Loaded or Failed answers at once, so a failed one is not
    /// tried again from here.
    /// </summary>
    public override void LoadAssetPackageAsync(object reference, Action<bool>? callback, bool persistent = false)
    {
        var bundle = GetBundle(reference);
        switch (bundle.State)
        {
            case EBundleState.Loading:
                bundle.OnEndLoading += callback;
                break;
            case EBundleState.Unloaded:
                bundle.Persistent = persistent;
                // Loading is set before the routine starts, so that another call in the meantime
                // joins in and does not read the file again.
                bundle.SetState(EBundleState.Loading, callback);
                TQBehaviourRoot!.StartRoutine(Read(bundle, string.Format(c_BundlesPathFormat, StreamingAssetsPath, reference)));
                break;
            default:
                callback?.Invoke(bundle.State == EBundleState.Loaded);
                break;
        }
    }

    /// <summary>
    /// Without a reference the asset is taken from the Static package, which must be loaded like
    /// any other.
    /// </summary>
    public override bool LoadAsset<T>(out T? asset, object? reference, string assetName, bool logError = true) where T : class
    {
        asset = null;
        var bundle = GetBundle(reference ?? nameof(EBundle.Static));
        if (bundle.State == EBundleState.Loaded) return bundle.LoadAsset(assetName, out asset, logError);
        if (logError) TQLog.Error($"AssetLoader.GetBundle('{reference}') failed - bundle state: {bundle.State}");
        return false;
    }

    static IEnumerator Read(TQBundle bundle, string path)
    {
        TimeProfiler.MarkTime(ETimeProfile.Bundle);
        var name = bundle.Reference.ToString()!;
        // The web is used only if both the setting and the address say so; with WebRequest and a
        // path in a folder, the file is opened as usual. The other ways work on a background
        // thread, at least for unpacking, to keep the frame free.
        var opening = BundleLoading switch
        {
            EBundleLoading.WebRequest when WebRequest.IsWebAddress(path) => OpenFromWeb(name, path),
            EBundleLoading.Memory => OpenFromMemory(name, path),
            _ => Task.Run(() => OpenFile(name, path)),
        };
        yield return opening;

        // A failed task is checked for first, because its Result would throw, end the routine and
        // leave the bundle Loading for good.
        var (package, error) = opening.IsFaulted ? (null, $"{Unusable(name, path)} - {opening.Exception.GetBaseException().Message}") : opening.Result;
        if (package == null) TQLog.Error(error);
        // The package must be in place before the state says Loaded, as LoadAsset goes by the
        // state alone.
        bundle.Bundle = package;
        TimeProfiler.MarkTime(ETimeProfile.Bundle, removeReference: true);
        bundle.SetState(package != null ? EBundleState.Loaded : EBundleState.Failed);
    }

    static async Task<(PackageFile?, string)> OpenFromWeb(string name, string path)
    {
        using var request = new WebRequest(path);
        await request.Send();
        var package = request.Error == null ? await Task.Run(() => PackageFile.Open(name, new MemoryStream(request.Data))) : null;
        return (package, request.Error != null ? $"AssetLoader.GetBundle('{name}') failed - www.error: {request.Error} - uri: {path}" : Unusable(name, path));
    }

    /// <summary>
    /// The error text comes along in any case; Read logs it only when there is no package.
    /// </summary>
    static (PackageFile?, string) OpenFile(string name, string path)
    {
        if (!File.Exists(path)) return (null, Unusable(name, path));
        // The stream is closed on return, so PackageFile.Open must have read all it needs by then.
        using var file = File.OpenRead(path);
        return (PackageFile.Open(name, file), Unusable(name, path));
    }

    static async Task<(PackageFile?, string)> OpenFromMemory(string name, string path)
    {
        if (!File.Exists(path) || !TQPlatform.LoadFile(path, out var data)) return (null, $"Loading file failed.... at URI: {path}");
        return (await Task.Run(() => PackageFile.Open(name, new MemoryStream(data))), Unusable(name, path));
    }

    static string Unusable(string name, string path) => $"AssetLoader.GetBundle('{name}') failed - uri: {path}";
}
