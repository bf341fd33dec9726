using PawBrawl.Engine.Content;

namespace PawBrawl.Framework.Texts;

/// <summary>A content file that is nothing but text.</summary>
/// <param name="File">Its name in messages, beginning with the package.</param>
public sealed record TextAsset(string File, string Text);

/// <summary>Plain texts such as lists of names.</summary>
public sealed class PlainTextReader : IAssetReader
{
    public string Extension => ".txt";
    public Type AssetType => typeof(TextAsset);
    public object Read(AssetFile file) => new TextAsset(file.Name, file.ReadText());
}

/// <summary>The table of one language.</summary>
public sealed class LanguageTableReader : IAssetReader
{
    public string Extension => ".texts";
    public Type AssetType => typeof(TextAsset);
    public object Read(AssetFile file) => new TextAsset(file.Name, file.ReadText());
}
