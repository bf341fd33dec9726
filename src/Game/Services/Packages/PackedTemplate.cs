using PawBrawl.Engine.Content;

namespace PawBrawl.Services.Packages;

/// <summary>A template of a package that stays loaded. It is put together when somebody asks for it: most screens are not opened in a session.</summary>
public sealed class PackedTemplate(Assets assets, AssetFile file)
{
    /// <summary>The template of a packed one; any other asset as it is.</summary>
    public static object? Open(object? asset) => asset is PackedTemplate packed ? packed.Read() : asset;

    object? Read() => assets.Read(file);
}
