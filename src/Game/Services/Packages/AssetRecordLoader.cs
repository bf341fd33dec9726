namespace PawBrawl.Services.Packages;

/// <summary>
/// Base of the loaders that keep a record of each package, whatever it comes from. Waits for its first user; the game loads by
/// <c>AssetLoader</c>.
/// </summary>
public abstract class AssetRecordLoader : AssetLoaderComponent
{
    readonly Dictionary<string, TQBundle> m_ReferenceToBundle = [];

    protected IEnumerable<TQBundle> Bundles => m_ReferenceToBundle.Values;

    /// <summary>The record of a package, made on first mention.</summary>
    public TQBundle GetBundle(object reference)
    {
        var name = reference.ToString()!;
        if (m_ReferenceToBundle.TryGetValue(name, out var bundle)) return bundle;
        bundle = m_ReferenceToBundle[name] = AddTQComponent<TQBundle>();
        bundle.Reference = reference;
        return bundle;
    }

    public override bool IsAssetPackageLoaded(object reference) => GetBundle(reference).State == EBundleState.Loaded;

    public override object[] GetAllLoadedPackages() =>
        [.. m_ReferenceToBundle.Values.Where(bundle => bundle.State == EBundleState.Loaded).Select(bundle => bundle.Reference)];

    public override void UnloadAssetPackage(object reference, bool unloadAllLoadedObjects = true) => GetBundle(reference).Unload(unloadAllLoadedObjects);

    public override void UnloadAssetPackages(bool unloadAllLoadedObjects = true)
    {
        foreach (var bundle in m_ReferenceToBundle.Values) bundle.Unload(unloadAllLoadedObjects);
    }
}
