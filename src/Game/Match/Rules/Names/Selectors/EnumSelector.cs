using System.Diagnostics.CodeAnalysis;

namespace PawBrawl.Match.Rules;

/// <summary>
/// An asset chosen in content by the name of its enumeration member, so that new members shift nothing. Case does not
/// matter; an empty name is none, an unknown one the first member, which content files cannot hold.
/// </summary>
/// <typeparam name="TSelf">The selector itself, which adds the folder and the way from a member to a selector.</typeparam>
public abstract class EnumSelector<TSelf, T> : IParsable<TSelf> where TSelf : EnumSelector<TSelf, T>, new() where T : struct, Enum
{
    T? m_Enum;

    /// <summary>As written.</summary>
    public string m_EnumName = "None";

    /// <summary>The folder of all assets of this kind.</summary>
    public abstract string GetAssetPath();

    /// <summary>Read once; a name written later is not seen.</summary>
    public T Get() => m_Enum ??= Enum.TryParse(NameOrNone(m_EnumName), ignoreCase: true, out T value) ? value : default;
    public T Value => Get();

    public static implicit operator T(EnumSelector<TSelf, T> selector) => selector.Get();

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

    public static string? GetPath(T value, bool withFolder) => Of(value).GetPath(withFolder);

    public static TSelf Parse(string s, IFormatProvider? provider) => TryParse(s, provider, out var selector) ? selector : throw new FormatException(s);

    public static bool TryParse([NotNullWhen(true)] string? s, IFormatProvider? provider, [MaybeNullWhen(false)] out TSelf result)
    {
        result = new TSelf { m_EnumName = s ?? "" };
        return Enum.TryParse<T>(NameOrNone(s), ignoreCase: true, out _);
    }

    protected static TSelf Of(T value) => new() { m_EnumName = value.ToString() };

    static string NameOrNone(string? name) => string.IsNullOrEmpty(name) ? "None" : name;
}
