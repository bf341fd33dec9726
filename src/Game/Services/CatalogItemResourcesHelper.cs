using PawBrawl.Engine.Interface;

namespace PawBrawl.Services;

/// <summary>Pictures of catalog items.</summary>
public static class CatalogItemResourcesHelper
{
    /// <summary>None for a picture that is missing, and before the package with them is loaded.</summary>
    public static Sprite? GetCatalogImage(string? path)
    {
        if (path == null) return null;
        if (AssetLoader.IsAssetPackageLoaded(EBundle.Catalog)) return AssetLoader.LoadAsset<Sprite>(EBundle.Catalog, path, logError: false);
        TQLog.Error("Catalog Bundle isn't loaded, can't retrieve sprite, be nice with your bundle");
        return null;
    }
}
