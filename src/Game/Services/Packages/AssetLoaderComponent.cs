using System.Collections;

namespace PawBrawl.Services.Packages;

/// <summary>
/// Where <see cref="AssetLoader"/> gets its content from. A package is named by any value; what counts is its text.
/// Callbacks say whether it worked.
/// </summary>
public abstract class AssetLoaderComponent : TQObject
{
    static readonly List<SceneLoad> s_ExtraSceneLoadingAsync = [];

    public abstract bool IsAssetPackageLoaded(object reference);
    public abstract object[] GetAllLoadedPackages();
    public abstract void LoadAssetPackageAsync(object reference, Action<bool>? callback, bool persistent = false);

    /// <summary>Bytes that the packages still need, and what has to be downloaded for it. Only the catalogue's loader has downloads.</summary>
    public virtual long GetDownloadSizeAndBundlesToDownload(IReadOnlyList<object> references, out List<string> bundlesToDownload) => throw new NotImplementedException();
    public virtual void DownloadAssetPackageAsync(string path, Action<bool>? callback) => throw new NotImplementedException();
    public virtual void ClearDownloadingHandles() => throw new NotImplementedException();

    public abstract void UnloadAssetPackage(object reference, bool unloadAllLoadedObjects = true);
    public abstract void UnloadAssetPackages(bool unloadAllLoadedObjects = true);

    public virtual string FormatAssetUri(object? reference, string assetName) => $"Assets/BundleSources/{reference}/{assetName}";

    public virtual bool LoadAsset<T>(out T? asset, object? reference, string assetName, bool logError = true) where T : class
    {
        asset = null;
        return false;
    }

    /// <summary>Never calls back: no loader has it.</summary>
    public virtual void LoadAssetAsync<T>(object? reference, string assetName, Action<T?> callback, bool logError = true) where T : class { }

    public virtual void LoadSceneAsync(object reference, Action<bool>? callback = null, bool additive = false) =>
        LoadSceneByName(reference.ToString()!, callback, additive);

    public virtual void UnloadSceneAsync(object reference, Action<bool>? callback = null)
    {
        var isUnloaded = World.Scenes.Unload(reference.ToString()!);
        callback?.Invoke(isUnloaded);
    }

    /// <summary>0 to 1, a scene counting for a quarter; below 0 when nothing is loading.</summary>
    public virtual float ComputeProgression()
    {
        var (bundles, scenes) = (ComputeBundleProgression(), ComputeSceneProgression());
        if (scenes <= 0) return .75f * bundles;
        return bundles < 0 ? scenes : .75f * bundles + .25f * scenes;
    }

    public virtual float ComputeBundleProgression() => -1;

    public virtual float ComputeSceneProgression() => s_ExtraSceneLoadingAsync.Count == 0 ? 0 : s_ExtraSceneLoadingAsync.Average(load => load.Progress);

    public virtual float ComputeDownloadProgression() => -1;

    protected void LoadSceneByName(string name, Action<bool>? callback, bool additive)
    {
        if (World.Scenes.Load(name, additive) is { } load) TQBehaviourRoot!.StartRoutine(Follow(load, callback));
        else callback?.Invoke(false);
    }

    /// <summary>The asset itself, or the component on it when that is what is wanted.</summary>
    protected static T? As<T>(object? stored) where T : class =>
        stored is SceneObject template && typeof(T) != typeof(SceneObject) && template != null ? template.Get<T>() : stored as T;

    static IEnumerator Follow(SceneLoad load, Action<bool>? callback)
    {
        s_ExtraSceneLoadingAsync.Add(load);
        while (!load.IsDone) yield return null;
        s_ExtraSceneLoadingAsync.Remove(load);
        callback?.Invoke(load.Scene != null);
    }
}
