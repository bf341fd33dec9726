using System.Collections;

namespace PawBrawl.Services.Packages;

/// <summary>
/// Finds single files of the content by trying extensions. Only in development; elsewhere it finds nothing. Waits for its first
/// user; the game loads by <c>AssetLoader</c>.
/// </summary>
public sealed class AssetDatabaseLoader : AssetRecordLoader
{
    readonly Dictionary<string, int> m_ExtensionToCount = [];
    readonly HashSet<string> m_FailedAttempts = [];

    /// <summary>In the order in which they are tried; those that are found often move to the front.</summary>
    public List<string> SupportedExtensions { get; } =
        [".fbx", ".asset", ".xml", ".wav", ".ogg", ".mp3", AssetCatalogue.c_SceneExtension, ".mat", ".png", ".jpg", ".json", ".mixer", ".txt"];

    public override void Initialize()
    {
        base.Initialize();
        foreach (var extension in SupportedExtensions) m_ExtensionToCount[extension] = 0;
    }

    public override void LoadAssetPackageAsync(object reference, Action<bool>? callback, bool persistent = false)
    {
        var bundle = GetBundle(reference);
        if (bundle.State == EBundleState.Loading) bundle.OnEndLoading += callback;
        else if (bundle.State != EBundleState.Unloaded) callback?.Invoke(bundle.State == EBundleState.Loaded);
        else
        {
            bundle.Persistent = persistent;
            TQBehaviourRoot!.StartRoutine(EndNextFrame(bundle, callback));
        }
    }

    public override bool LoadAsset<T>(out T? asset, object? reference, string assetName, bool logError = true) where T : class
    {
        var baseUri = FormatAssetUri(reference, assetName);
        for (var i = 0; i < SupportedExtensions.Count; i++)
        {
            asset = LoadAssetAtPath<T>($"{reference}/{assetName}", SupportedExtensions[i]);
            if (asset == null) continue;
            SortExtensionByFrequency(i);
            return true;
        }

        asset = null;
        if (logError && m_FailedAttempts.Add(baseUri))
            TQLog.Error($"AssetLoader.LoadAsset('{reference} - {assetName}') unknown extension (see AssetLoader.m_SupportedExtensions)? - baseAssetUri: {baseUri}"
                + $"\nSupported Extensions: {string.Concat(SupportedExtensions.Select(extension => extension + " - "))}");
        return false;
    }

    public override void LoadSceneAsync(object reference, Action<bool>? callback = null, bool additive = false) { }

    /// <summary>Counts a hit of the extension at a place, and moves it one place up if the one before has fewer.</summary>
    public void SortExtensionByFrequency(int index)
    {
        var extension = SupportedExtensions[index];
        var count = ++m_ExtensionToCount[extension];
        if (index == 0 || m_ExtensionToCount[SupportedExtensions[index - 1]] >= count) return;
        SupportedExtensions[index] = SupportedExtensions[index - 1];
        SupportedExtensions[index - 1] = extension;
    }

    static T? LoadAssetAtPath<T>(string address, string extension) where T : class =>
        World.Options.Development && World.Assets.File(address, extension) is { } file ? As<T>(World.Assets.Read(file)) : null;

    static IEnumerator EndNextFrame(TQBundle bundle, Action<bool>? callback)
    {
        yield return null;
        bundle.EndLoading(true, callback);
    }
}
