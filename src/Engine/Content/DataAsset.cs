namespace PawBrawl.Engine.Content;

/// <summary>Values of the game kept in a file of their own and shared by all who name it.</summary>
public abstract class DataAsset : EngineObject
{
    /// <summary>Package and path, without extension.</summary>
    [NotSetting]
    public string Address { get; internal set; } = "";

    /// <summary>All settings are in place; also after the file was changed and read again.</summary>
    protected internal virtual void OnLoaded() { }
}
