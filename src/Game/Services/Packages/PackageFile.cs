using System.IO.Compression;
using PawBrawl.Engine.Content;

namespace PawBrawl.Services.Packages;

/// <summary>
/// A package as one file: its folder, zipped. Opening unfolds it into a folder of its own, which goes when it is closed. Waits
/// for its first user; the game loads by <c>AssetLoader</c>.
/// </summary>
public sealed class PackageFile
{
    const string c_Root = "Assets/BundleSources/";

    readonly string m_Folder;
    readonly HashSet<object> m_Loaded = new(ReferenceEqualityComparer.Instance);
    readonly Assets m_Assets;

    PackageFile(string folder) => (m_Folder, m_Assets) = (folder, new(folder, World.Assets.Types));

    /// <summary>Where its scenes come from.</summary>
    public ISceneSource Scenes => m_Assets;

    /// <summary>None when the bytes are no package. Works on any thread.</summary>
    public static PackageFile? Open(string name, Stream content)
    {
        var folder = Path.Combine(Path.GetTempPath(), "PawBrawl", "Packages", Guid.NewGuid().ToString("N"));
        try
        {
            // Unfolding refuses entries that would land outside of the folder.
            ZipFile.ExtractToDirectory(content, Directory.CreateDirectory(Path.Combine(folder, name)).FullName);
            return new(folder);
        }
        catch (Exception e) when (e is InvalidDataException or IOException or UnauthorizedAccessException or NotSupportedException)
        {
            if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
            return null;
        }
    }

    /// <summary>Full paths in small letters.</summary>
    public IEnumerable<string> GetAllAssetNames() => Names(file => file.Extension != AssetCatalogue.c_SceneExtension);

    public IEnumerable<string> GetAllScenePaths() => Names(file => file.Extension == AssetCatalogue.c_SceneExtension);

    /// <param name="path">As <see cref="GetAllAssetNames"/> gives it.</param>
    public object? LoadAsset(string path, Type type)
    {
        var address = path[c_Root.Length..TQAddressable.FindLastDot(path)];
        if (m_Assets.Find(type, address, "") is not { } asset) return null;
        m_Loaded.Add(asset);
        return asset;
    }

    /// <param name="unloadAllLoadedObjects">Also ends the assets that were loaded from it, for whoever still holds one.</param>
    public void Unload(bool unloadAllLoadedObjects)
    {
        foreach (var asset in unloadAllLoadedObjects ? m_Loaded : [])
        {
            if (asset is SceneObject template) template.DestroyNow();
            else if (asset is Engine.Graphics.Texture picture) picture.Release();
        }
        m_Loaded.Clear();
        Directory.Delete(m_Folder, recursive: true);
    }

    IEnumerable<string> Names(Func<AssetFile, bool> wanted) => m_Assets.Files.Where(wanted).Select(file => (c_Root + file.Name).ToLowerInvariant());
}
