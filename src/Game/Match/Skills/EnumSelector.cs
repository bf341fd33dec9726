using System.Diagnostics.CodeAnalysis;

namespace PawBrawl.Match.Skills;

/// <summary>
/// An asset chosen in content by the name of its enumeration member, so that new members shift nothing. Case does not
/// matter; an empty name is none, an unknown one the first member, which content files cannot hold.
/// </summary>
public abstract class EnumSelector<T> where T : struct, Enum
{
    T? m_Enum;

    /// <summary>As written.</summary>
    public string m_EnumName = "None";

    /// <summary>The folder of all assets of this kind.</summary>
    public abstract string GetAssetPath();

    /// <summary>Read once; a name written later is not seen.</summary>
    public T Get() => m_Enum ??= Enum.TryParse(NameOrNone(m_EnumName), ignoreCase: true, out T value) ? value : default;
    public T Value => Get();

    public static implicit operator T(EnumSelector<T> selector) => selector.Get();

    /// <summary>None, with a line in the log, where nothing is chosen.</summary>
    public string? GetPath(bool withFolder)
    {
        string name = Get().ToString().Replace("__", "/");
        if (name == "None")
        {
            TQLog.Error($"Path can't be found on None value (Folder={GetAssetPath()}");
            return null;
        }
        return withFolder ? $"{GetAssetPath()}/{name}" : name;
    }

    public override string ToString() => m_EnumName;

    protected static bool TryParse<TSelector>(string? s, [MaybeNullWhen(false)] out TSelector result) where TSelector : EnumSelector<T>, new()
    {
        result = new TSelector { m_EnumName = s ?? "" };
        return Enum.TryParse<T>(NameOrNone(s), ignoreCase: true, out _);
    }

    static string NameOrNone(string? name) => string.IsNullOrEmpty(name) ? "None" : name;
}
