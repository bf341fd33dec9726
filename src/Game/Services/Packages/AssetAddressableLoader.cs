/*
 * Sorts the catalogue's keys into one group for each package when it is initialized, with scenes
 * kept apart from other assets. A package is loaded by a routine that waits for its download and
 * then has the group load its assets; LoadAsset only looks up what is there already and starts no
 * load of a package. Scenes go through the catalogue, or through the base class when no scene key
 * has that name. The groups are static, so all instances share them, and Initialize must run
 * before anything else here.
 */
using System.Collections;
using PawBrawl.Services.Platform;

namespace PawBrawl.Services.Packages;

/// <summary>The loader in use: packages are groups of the catalogue's keys.</summary>
public sealed class AssetAddressableLoader : AssetLoaderComponent
{
    /// <summary>Assets that belong to no package are built into this one.</summary>
    const string c_BuiltIn = nameof(EBundle.Static);

    /// <summary>
    /// Keyed by the text of a reference, so an enum value and a string of the same name lead to the
    /// same group.
    /// </summary>
    static readonly Dictionary<string, TQAddressable> s_GroupToTQAddressable = [];
    static readonly Dictionary<string, TQAddressableScene> s_GroupToTQAddressableScene = [];
    static readonly List<AssetOperation> s_SceneLoadingHandles = [];
    static AssetAddressableDownloader? s_AssetDownloader;

    AssetCatalogue m_Catalogue = null!;

    public override void Initialize()
    {
        base.Initialize();
        m_Catalogue = new(World.Assets);
        s_AssetDownloader = AddTQComponent<AssetAddressableDownloader>();
        s_AssetDownloader.Catalogue = m_Catalogue;
        s_GroupToTQAddressable.Clear();
        s_GroupToTQAddressableScene.Clear();
        // Groups must stand before the keys are dealt out, since AddToGroup looks them up without
        // a check. Packages and Keys come from the same files, so each key finds its group.
        foreach (var package in m_Catalogue.Packages) s_GroupToTQAddressable[package] = AddGroup();
        foreach (var key in m_Catalogue.Keys) AddToGroup(key);
    }

    public override bool IsAssetPackageLoaded(object reference)
    {
        if (s_GroupToTQAddressable.TryGetValue(reference.ToString()!, out var group)) return group.Loaded;
        TQLog.Error($"AssetAddressableLoader.IsAssetPackageLoaded failed - can't find the bundle : {reference}");
        return false;
    }

    public override object[] GetAllLoadedPackages() => [.. s_GroupToTQAddressable.Where(group => group.Value.Loaded).Select(group => group.Key)];

    public override void LoadAssetPackageAsync(object reference, Action<bool>? callback, bool persistent = false) =>
        TQBehaviourRoot!.StartRoutine(LoadAssetBundleCoroutine(reference, callback, persistent));

    /// <summary>
    /// One key stands for a whole package: the first of its paths, and the scene's key if it has
    /// one. Names that are not known, and packages without keys, add nothing to the size.
    /// </summary>
    public override long GetDownloadSizeAndBundlesToDownload(IReadOnlyList<object> references, out List<string> bundlesToDownload)
    {
        var paths = new List<string>();
        foreach (var reference in references)
        {
            var name = reference.ToString()!;
            if (s_GroupToTQAddressable.TryGetValue(name, out var group) && group.Paths.Count > 0) paths.Add(group.Paths[0]);
            if (s_GroupToTQAddressableScene.TryGetValue(name, out var scene)) paths.Add(scene.Path);
        }
        return s_AssetDownloader!.GetDownloadSize(paths, out bundlesToDownload);
    }

    public override void DownloadAssetPackageAsync(string path, Action<bool>? callback) => s_AssetDownloader!.DownloadBundle(path, callback);

    public override void ClearDownloadingHandles() => s_AssetDownloader!.ClearDownloadingHandles();

    public override void UnloadAssetPackage(object reference, bool unloadAllLoadedObjects = true)
    {
        if (s_GroupToTQAddressable.TryGetValue(reference.ToString()!, out var group)) group.Unload();
    }

    public override void UnloadAssetPackages(bool unloadAllLoadedObjects = true)
    {
        foreach (var group in s_GroupToTQAddressable.Values) group.Unload();
    }

    /// <summary>
    /// "UI" and "Mail.xml" give "UI/Mail.xml", the form of the catalogue's keys. Without a
    /// reference the name is taken as the whole key.
    /// </summary>
    public override string FormatAssetUri(object? reference, string assetName) => reference == null ? assetName : $"{reference}/{assetName}";

    public override bool LoadAsset<T>(out T? asset, object? reference, string assetName, bool logError = true) where T : class
    {
        var address = FormatAssetUri(reference, assetName);
        // Without a reference the asset is looked for among the built-in content at once;
        // otherwise only in what its group has loaded.
        asset = reference == null ? As<T>(World.Assets.Find(typeof(T), address, c_BuiltIn)) : FindInGroup<T>(reference.ToString()!, address, logError);
        // A package that is not known was already reported by FindInGroup, so it gets no second
        // error here.
        if (asset == null && logError && (reference == null || s_GroupToTQAddressable.ContainsKey(reference.ToString()!)))
            TQLog.Error($"AssetAddressableLoader.LoadAsset<{typeof(T)}>() failed - can't cast the asset : {address} to the wanted type {typeof(T)}");
        return asset != null;
    }

    /// <summary>The asset of exactly that kind, when a name stands for several.</summary>
    public static object? GetAssetFromType(string group, string key, Type type) =>
        PackedTemplate.Open(s_GroupToTQAddressable.GetValueOrDefault(group)?.CastedAssets.GetValueOrDefault(type)?.GetValueOrDefault(key));

    public override void LoadSceneAsync(object reference, Action<bool>? callback = null, bool additive = false)
    {
        var name = reference.ToString()!;
        if (!s_GroupToTQAddressableScene.TryGetValue(name, out var scene))
        {
            base.LoadSceneAsync(reference, callback, additive);
            return;
        }

        // The key is made from the name alone: "Arena" loads "Arena/Arena.scene", so a scene must
        // be called like its folder to be found.
        var handle = m_Catalogue.LoadScene($"{name}/{name}{AssetCatalogue.c_SceneExtension}", additive);
        scene.AsyncOpHandle = handle;
        s_SceneLoadingHandles.Add(handle);
        handle.OnCompleted(done =>
        {
            // Off the list before the callback runs, so that the progress asked for there no
            // longer counts this scene.
            s_SceneLoadingHandles.Remove(done);
            callback?.Invoke(done.IsValid);
        });
    }

    public override float ComputeBundleProgression()
    {
        // Groups that answer below 0 are left out: -1, .5 and 1 give .75. If none is left, the
        // default of -1 keeps Average from throwing on an empty list and tells that nothing loads.
        var loading = s_GroupToTQAddressable.Values.Select(group => group.ComputeProgression()).Where(progress => progress >= 0).DefaultIfEmpty(-1);
        return loading.Average();
    }

    /// <summary>
    /// The base class is asked only while no scene of the catalogue is loading.
    /// </summary>
    public override float ComputeSceneProgression() =>
        s_SceneLoadingHandles.Count == 0 ? base.ComputeSceneProgression() : s_SceneLoadingHandles.Average(handle => handle.PercentComplete);

    public override float ComputeDownloadProgression() => s_AssetDownloader!.ComputeDownloadProgression();

    /// <summary>
    /// Ends in one call of the callback: at once with false for a package that is not known,
    /// otherwise when the group reports. It waits frame by frame as long as the downloader has the
    /// package marked.
    /// </summary>
    IEnumerator LoadAssetBundleCoroutine(object reference, Action<bool>? callback, bool persistent)
    {
        TimeProfiler.MarkTime(reference);
        var name = reference.ToString()!;
        if (!s_GroupToTQAddressable.TryGetValue(name, out var group))
        {
            TQLog.Error($"AssetAddressableLoader.LoadAssetBundleCoroutine failed - can't find the bundle : {name}\n"
                + "Is there a folder of that name in the content?\nEach package is one; its assets are found when the program starts.");
            callback?.Invoke(false);
            yield break;
        }

        while (s_AssetDownloader!.IsDownloading(name)) yield return null;
        // Only ever switched on here: a later load that does not ask for it leaves a persistent
        // group persistent.
        group.Persistent |= persistent;
        group.LoadAssets(isLoaded =>
        {
            TimeProfiler.MarkTime(reference, removeReference: true);
            callback?.Invoke(isLoaded);
        });
    }

    T? FindInGroup<T>(string name, string address, bool logError) where T : class
    {
        if (!s_GroupToTQAddressable.TryGetValue(name, out var group))
        {
            TQLog.Error($"AssetAddressableLoader.LoadAsset<{typeof(T)}>() failed - s_GroupToTQAddressable does not contain referenceName: {name} - assetPath: {address}");
            return null;
        }
        // A component is not stored by itself but belongs to a scene object, so that is what is
        // looked up; As then has to get the component from it.
        var kind = typeof(Component).IsAssignableFrom(typeof(T)) ? typeof(SceneObject) : typeof(T);
        // The asset stored under the exact type comes first, which matters when one address stands
        // for several kinds. Failing that, whatever the group holds at the address is taken. Both
        // are opened, as templates may be kept packed.
        if ((GetAssetFromType(name, address, kind) ?? PackedTemplate.Open(group.AllAssets.GetValueOrDefault(address))) is { } stored)
        {
            // One that was changed is read again.
            if (stored is SceneObject && World.Options.ReadsChanges) stored = World.Assets.Find(typeof(SceneObject), address, name) ?? stored;
            var asset = As<T>(stored);
            if (asset == null && logError && stored is SceneObject && typeof(Component).IsAssignableFrom(typeof(T)))
                TQLog.Error($"AssetAddressableLoader.GetAsset<{typeof(T)}>() failed - unable to get component - assetPath: {address}");
            return asset;
        }
        // Tells apart a name that is wrong from a package that has yet to be loaded.
        if (logError)
            TQLog.Error($"AssetAddressableLoader.GetAsset<{typeof(T)}>() failed - {(group.Loaded ? "allAssets does not contain assetPath" : "Bundle is not loaded")}: {address}");
        return null;
    }

    TQAddressable AddGroup()
    {
        var group = AddTQComponent<TQAddressable>();
        group.Catalogue = m_Catalogue;
        return group;
    }

    void AddToGroup(string key)
    {
        var name = AssetCatalogue.GroupOf(key);
        // Scenes stay out of Paths, so they are not among the assets of the group. Of several
        // scenes in one folder, the first key gives the path that stands for the package in
        // GetDownloadSizeAndBundlesToDownload.
        if (!key.EndsWith(AssetCatalogue.c_SceneExtension)) s_GroupToTQAddressable[name].Paths.Add(key);
        else if (!s_GroupToTQAddressableScene.ContainsKey(name))
        {
            var scene = s_GroupToTQAddressableScene[name] = AddTQComponent<TQAddressableScene>();
            scene.Path = key;
        }
    }
}
