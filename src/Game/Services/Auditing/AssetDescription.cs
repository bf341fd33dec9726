namespace PawBrawl.Services.Auditing;

/// <summary>A path and its pieces. An empty path leaves all of them empty. Waits for its first user.</summary>
public readonly record struct AssetDescription
{
    public AssetDescription(string? path)
    {
        (Name, AssetPath, Extension, FullPath) = ("", "", "", "");
        if (string.IsNullOrEmpty(path)) return;
        FullPath = path;
        var parts = path.Replace('\\', '/');
        var slash = parts.LastIndexOf('/');
        Name = parts[(slash + 1)..];
        AssetPath = slash < 0 ? "" : parts[..slash];
        Extension = Path.GetExtension(Name).TrimStart('.').ToLowerInvariant();
    }

    /// <summary>With its extension.</summary>
    public string Name { get; }

    /// <summary>The folder, with "/" between its parts.</summary>
    public string AssetPath { get; }

    /// <summary>Without its dot, in small letters.</summary>
    public string Extension { get; }

    /// <summary>As it was given.</summary>
    public string FullPath { get; }

    public override string ToString() => FullPath;
}
