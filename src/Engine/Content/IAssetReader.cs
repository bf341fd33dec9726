namespace PawBrawl.Engine.Content;

/// <summary>Reads files of one extension that are not scenes, templates or data in the common format: models, clips, sounds.</summary>
public interface IAssetReader
{
    /// <summary>With its dot, in small letters.</summary>
    string Extension { get; }

    Type AssetType { get; }

    /// <summary>May run on any thread. A <see cref="ContentException"/> reports a faulty file.</summary>
    object Read(AssetFile file);
}

/// <summary>A rule over all content, run by ./test.</summary>
public interface IContentCheck
{
    /// <summary>Reports faults and returns what was looked at, such as "33 sheets, 410 rows".</summary>
    string Check(Assets assets, Action<ContentError> report);
}

/// <summary>A file of a package.</summary>
public sealed record AssetFile(string Address, string Extension, string FullPath)
{
    /// <summary>As shown in messages, beginning with the package.</summary>
    public string Name => Address + Extension;

    public string ReadText() => File.ReadAllText(FullPath);
    public byte[] ReadBytes() => File.ReadAllBytes(FullPath);
}
