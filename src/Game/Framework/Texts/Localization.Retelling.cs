using System.Globalization;
using System.Runtime.CompilerServices;

namespace PawBrawl.Framework.Texts;

/// <summary>What the screen says while the language changes is said again in the new one, whoever wrote it there.</summary>
public sealed partial class Localization
{
    readonly ConditionalWeakTable<string, Func<string>> m_Again = [];

    /// <summary>The ids of the texts before, known by the very objects that were given out.</summary>
    Dictionary<string, string> m_Replaced = new(ReferenceEqualityComparer.Instance);

    /// <summary>A text that came from here, in the language of now; any other as it is. For listeners of <see cref="OnLoadLanguage"/>.</summary>
    public static string Retell(string shown) =>
        Current.m_Replaced.TryGetValue(shown, out string? id) ? GetLocalizedText(id) : Current.m_Again.TryGetValue(shown, out var again) ? again() : shown;

    /// <summary>Puts together what is no sentence, such as a number and what it goes up to: "{0} / {1}".</summary>
    public static string Join(string form, params ReadOnlySpan<object?> parts)
    {
        object?[] values = [.. parts];
        return Remember(string.Format(CultureInfo.InvariantCulture, form, values), () => Join(form, Array.ConvertAll(values, RetellPart)));
    }

    static object? RetellPart(object? part) => part is string text ? Retell(text) : part;

    /// <summary>Says how a text is put together that stands in no table as it is.</summary>
    public static string Remember(string text, Func<string> again)
    {
        // Before a table is loaded there is nothing to say in another language.
        if (text.Length > 0) s_Instance?.m_Again.TryAdd(text, again);
        return text;
    }
}
