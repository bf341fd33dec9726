namespace PawBrawl.Framework.Storage;

/// <summary>A class that writes itself as text and reads itself back.</summary>
public interface IStringSerializer
{
    string SerializeS();

    /// <summary>Reads from the index on and leaves it after what was read.</summary>
    void UnSerializeS(string text, ref int index);
}
