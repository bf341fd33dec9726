namespace PawBrawl.Services.Packages;

/// <summary>The scene of a package.</summary>
public sealed class TQAddressableScene : TQObject
{
    /// <summary>Its key in the catalogue.</summary>
    public string Path { get; set; } = "";

    /// <summary>The last load that was started for it.</summary>
    public AssetOperation? AsyncOpHandle { get; set; }
}
