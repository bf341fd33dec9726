namespace PawBrawl.Services.Packages;

/// <summary>
/// Reads assets as they are asked for. Every package counts as loaded. Waits for its first user; the game loads by
/// <c>AssetLoader</c>.
/// </summary>
public sealed class AssetResourcesLoader : AssetLoaderComponent
{
    public override bool IsAssetPackageLoaded(object reference) => true;
    public override object[] GetAllLoadedPackages() => [];
    public override void LoadAssetPackageAsync(object reference, Action<bool>? callback, bool persistent = false) => callback?.Invoke(true);

    public override void UnloadAssetPackage(object reference, bool unloadAllLoadedObjects = true) { }

    /// <summary>Forgets whatever nobody holds any more.</summary>
    public override void UnloadAssetPackages(bool unloadAllLoadedObjects = true)
    {
        foreach (var file in World.Assets.Files) World.Assets.Release(file);
    }

    public override string FormatAssetUri(object? reference, string assetName) => reference == null ? assetName : $"{reference}/{assetName}";

    public override bool LoadAsset<T>(out T? asset, object? reference, string assetName, bool logError = true) where T : class
    {
        asset = As<T>(World.Assets.Find(typeof(T), FormatAssetUri(reference, assetName), nameof(EBundle.Static)));
        if (asset == null && logError) TQLog.Error($"AssetResourcesLoader.LoadAsset('{reference} / {assetName}') failed");
        return asset != null;
    }
}
