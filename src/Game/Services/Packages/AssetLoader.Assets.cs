namespace PawBrawl.Services.Packages;

public sealed partial class AssetLoader
{
    /// <summary>
    /// An asset of a loaded package by its path inside of it, without extension. For a component, the one on the template
    /// of that name. None when there is no such thing.
    /// </summary>
    /// <param name="reference">None for assets built into the program.</param>
    /// <param name="instantiate">Gives a copy placed in the scene, with the asset's name.</param>
    public static T? LoadAsset<T>(object? reference, string assetName, bool instantiate = false, bool logError = true) where T : class
    {
        LoadAsset<T>(out var asset, reference, assetName, instantiate, logError);
        return asset;
    }

    public static bool LoadAsset<T>(out T? asset, object? reference, string assetName, bool instantiate = false, bool logError = true) where T : class
    {
        asset = null;
        if (Loader is not { } loader || !loader.LoadAsset(out asset, reference, assetName, logError) || asset == null) return false;
        if (instantiate) asset = Place(asset);
        return true;
    }

    /// <summary>Never calls back: no loader has it.</summary>
    public static void LoadAssetAsync<T>(object? reference, string assetName, Action<T?> callback, bool instantiate = false, bool logError = true) where T : class =>
        Loader?.LoadAssetAsync<T>(reference, assetName, asset => callback(instantiate && asset != null ? Place(asset) : asset), logError);

    static T? Place<T>(T asset) where T : class => asset switch
    {
        SceneObject template => template.Copy(keepName: true) as T,
        Component component => component.Object.Copy(keepName: true).Get<T>(),
        _ => asset,
    };
}
