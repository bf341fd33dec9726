namespace PawBrawl.Services.Packages;

/// <summary>
/// The one way to content: packages, single assets, scenes and downloads. Packages are usually <see cref="EBundle"/>
/// values. Callbacks come on the main thread and say whether it worked; nothing is tried twice.
/// </summary>
public sealed partial class AssetLoader : TQBehaviour
{
    static readonly Dictionary<string, List<object>> s_TagToBundleReferences = [];
    static AssetLoader? s_Instance;

    AssetLoaderComponent? m_SubAssetLoader;

    /// <summary>Made on first use; none while the program quits.</summary>
    public static AssetLoader Instance
    {
        get
        {
            if (s_Instance == null && World.IsRunning) new SceneObject(nameof(AssetLoader)).Add<AssetLoader>();
            return s_Instance!;
        }
    }

    static AssetLoaderComponent? Loader => Instance != null ? Instance.m_SubAssetLoader : null;

    public static bool IsAssetPackageLoaded(object reference) => Loader?.IsAssetPackageLoaded(reference) ?? false;

    public static object[] GetAllLoadedPackages() => Loader?.GetAllLoadedPackages() ?? [];

    /// <param name="persistent">It is never unloaded from then on.</param>
    public static void LoadAssetPackageAsync(object reference, Action<bool>? callback, bool persistent = false) =>
        Loader?.LoadAssetPackageAsync(reference, callback, persistent);

    /// <summary>Loads several side by side and calls back once: true if all have worked.</summary>
    public static void LoadAssetPackageAsync(Action<bool>? callback, bool persistent, params object[]? references)
    {
        if (references is not { Length: > 0 })
        {
            TQLog.Error("AssetLoader.LoadAssetPackageAsync() failed - references param array is null or empty");
            callback?.Invoke(false);
            return;
        }
        var answer = All(references.Length, callback);
        foreach (var reference in references) LoadAssetPackageAsync(reference, answer, persistent);
    }

    public static void LoadAssetPackageAsync(Action<bool>? callback, bool persistent, params EBundle[]? references) =>
        LoadAssetPackageAsync(callback, persistent, references?.Cast<object>().ToArray());

    /// <summary>Loads a package and remembers it under a tag, to be unloaded with the others of that tag.</summary>
    public static void LoadAssetPackageWithTagAsync(object reference, Action<bool>? callback, string? tag)
    {
        if (tag != null)
        {
            if (!s_TagToBundleReferences.TryGetValue(tag, out var tagged)) s_TagToBundleReferences[tag] = tagged = [];
            tagged.Add(reference);
        }
        LoadAssetPackageAsync(reference, callback);
    }

    public static void LoadAssetPackageWithTagAsync(Action<bool>? callback, string? tag, params object[]? references)
    {
        if (references is not { Length: > 0 })
        {
            TQLog.Error("AssetLoader.LoadAssetPackageWithTagAsync() failed - references param array is null or empty");
            callback?.Invoke(false);
            return;
        }
        var answer = All(references.Length, callback);
        foreach (var reference in references) LoadAssetPackageWithTagAsync(reference, answer, tag);
    }

    /// <summary>What was asked for under a tag, whether it could be loaded or not.</summary>
    public static object[] GetLoadedPackagesWithTag(string tag) => s_TagToBundleReferences.TryGetValue(tag, out var tagged) ? [.. tagged] : [];

    public static void UnloadAssetPackage(object reference, bool unloadAllLoadedObjects = true) =>
        Loader?.UnloadAssetPackage(reference, unloadAllLoadedObjects);

    public static void UnloadAssetPackages(bool unloadAllLoadedObjects = true) => Loader?.UnloadAssetPackages(unloadAllLoadedObjects);

    public static void UnloadAssetPackages(IEnumerable<object> references, bool unloadAllLoadedObjects = true)
    {
        foreach (var reference in references) UnloadAssetPackage(reference, unloadAllLoadedObjects);
    }

    public static void UnloadTaggedAssetPackages(string tag, bool unloadAllLoadedObjects = true)
    {
        if (Loader == null || !s_TagToBundleReferences.TryGetValue(tag, out var tagged)) return;
        UnloadAssetPackages(tagged, unloadAllLoadedObjects);
        tagged.Clear();
    }

    /// <summary>Loads a scene, before that the package of the same name. The scene is asked for even if the package fails.</summary>
    public static void LoadSceneAsync(object reference, bool loadMatchingPackage = true, Action<bool>? callback = null, bool additive = false)
    {
        if (loadMatchingPackage) LoadAssetPackageAsync(reference, _ => Loader?.LoadSceneAsync(reference, callback, additive));
        else Loader?.LoadSceneAsync(reference, callback, additive);
    }

    public static void UnloadSceneAsync(object reference, Action<bool>? callback = null) => Loader?.UnloadSceneAsync(reference, callback);

    public static void DownloadAssetPackageAsync(string path, Action<bool>? callback) => Loader?.DownloadAssetPackageAsync(path, callback);

    /// <summary>Fetches what packages still need.</summary>
    /// <param name="downloadSizeCallback">Told the bytes before anything is fetched.</param>
    public static void DownloadAssetsBundles(IReadOnlyList<object>? references, Action<bool>? callback, Action<float>? downloadSizeCallback = null)
    {
        if (references is not { Count: > 0 })
        {
            TQLog.Error("AssetAddressableLoader.DonwloadAssetsBundles() failed - bundlesToDownload list is null or empty");
            callback?.Invoke(false);
            return;
        }
        if (Loader is not { } loader) return;

        var size = loader.GetDownloadSizeAndBundlesToDownload(references, out var bundlesToDownload);
        downloadSizeCallback?.Invoke(size);
        if (size == 0)
        {
            callback?.Invoke(true);
            return;
        }
        var answer = All(bundlesToDownload.Count, isGood =>
        {
            callback?.Invoke(isGood);
            loader.ClearDownloadingHandles();
        });
        foreach (var path in bundlesToDownload) loader.DownloadAssetPackageAsync(path, answer);
    }

    /// <summary>0 to 1; below 0 when nothing is loading.</summary>
    public static float ComputeProgression() => Loader?.ComputeProgression() ?? -1;

    /// <summary>0 to 1; -1 when nothing is downloaded.</summary>
    public static float ComputeDownloadProgression() => Loader?.ComputeDownloadProgression() ?? -1;

    public static string FormatAssetUri(object reference, string assetName) => $"Assets/BundleSources/{reference}/{assetName}";

    protected override void OnCreate()
    {
        if (s_Instance != null && s_Instance != this)
        {
            Object.DestroyNow();
            return;
        }
        base.OnCreate();
        s_Instance = this;
        World.Scenes.Keep(Object);
        m_SubAssetLoader = ComponentContainer.AddTQComponent<AssetAddressableLoader>();
    }

    /// <summary>An answer for each of several, and one for all.</summary>
    static Action<bool> All(int count, Action<bool>? callback)
    {
        var isGood = true;
        return answer =>
        {
            isGood &= answer;
            if (--count == 0) callback?.Invoke(isGood);
        };
    }
}
