namespace PawBrawl.Services.Packages;

/// <summary>A package that comes as one file. Waits for its first user; the game loads by <c>AssetLoader</c>.</summary>
public sealed class TQBundle : TQObject
{
    /// <summary>Length of "Assets/BundleSources/".</summary>
    const int c_BasePathLength = 21;

    readonly Dictionary<string, string> m_NameToUri = [];

    public object Reference { get; set; } = "";

    /// <summary>Unloading then does nothing.</summary>
    public bool Persistent { get; set; }

    public EBundleState State { get; private set; }

    public PackageFile? Bundle { get; set; }

    /// <summary>Who waits for the end of loading.</summary>
    public Action<bool>? OnEndLoading { get; set; }

    public void SetState(EBundleState state, Action<bool>? callback = null)
    {
        if (State == state) return;
        State = state;
        if (state == EBundleState.Loading) OnEndLoading += callback;
        if (state == EBundleState.Loaded) CompileNamesToUris();
        if (state is EBundleState.Loaded or EBundleState.Failed) EndLoading(state == EBundleState.Loaded, callback);
    }

    public void EndLoading(bool result, Action<bool>? callback = null)
    {
        var waiting = OnEndLoading + callback;
        OnEndLoading = null;
        waiting?.Invoke(result);
    }

    public void Unload(bool unloadAllLoadedObjects = true)
    {
        if (Persistent) return;
        if (State == EBundleState.Loading) TQLog.Error($"'{Reference}' is still loading, something must be wrong in the workflow");
        if (State != EBundleState.Loaded) return;

        Bundle?.Unload(unloadAllLoadedObjects);
        Bundle = null;
        m_NameToUri.Clear();
        SetState(EBundleState.Unloaded);
    }

    /// <param name="assetName">Path inside the package without extension; capitals do not matter.</param>
    public bool LoadAsset<T>(string assetName, out T? asset, bool logError = true) where T : class
    {
        asset = null;
        if (Bundle == null) return false;

        var name = assetName.ToLowerInvariant();
        if (m_NameToUri.TryGetValue(name, out var uri))
        {
            var isComponent = typeof(Component).IsAssignableFrom(typeof(T));
            var found = Bundle.LoadAsset(uri, isComponent ? typeof(SceneObject) : typeof(T));
            asset = isComponent ? (found as SceneObject) is { } template ? template.Get<T>() : null : found as T;
        }
        else if (logError) TQLog.Error($"CBundle.LoadAsset() failed - Reference: {Reference} - assetName: {name} - T: {typeof(T)}");
        return asset != null;
    }

    /// <summary>Of two assets with the same name and different extensions the first keeps the short name.</summary>
    void CompileNamesToUris()
    {
        if (Bundle == null) return;
        var start = c_BasePathLength + Reference.ToString()!.Length + 1;
        foreach (var path in Bundle.GetAllAssetNames().Concat(Bundle.GetAllScenePaths()))
            m_NameToUri.TryAdd(path[start..TQAddressable.FindLastDot(path)], path);
    }
}
