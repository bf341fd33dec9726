using System.Text;
using System.Text.RegularExpressions;

namespace PawBrawl.Texts;

/// <summary>
/// A language that nobody speaks: English with accents on its letters and words a third longer. Whoever plays in it sees which
/// words come from no table, and where a longer language has no room.
/// </summary>
public static partial class Pseudo
{
    public const string c_Language = "Pseudo";

    /// <summary>By which games ask the services for it.</summary>
    public const string c_Culture = "en-x-pseudo";

    const string c_Plain = "aceginorsuyzACEGINORSUYZ", c_Accented = "áçéğíñóŕśúýžÁÇÉĞÍÑÓŔŚÚÝŽ", c_Vowels = "aeiouAEIOU";

    /// <summary>Tags and the names of places stay as they are.</summary>
    public static string Of(string text) => Kept().Replace(text, static part => part.Groups["words"] is { Success: true } words ? Accent(words.Value) : part.Value);

    static string Accent(string words)
    {
        var said = new StringBuilder(words.Length * 3 / 2);
        foreach (char letter in words)
        {
            int at = c_Plain.IndexOf(letter);
            char shown = at >= 0 ? c_Accented[at] : letter;
            said.Append(shown);
            if (c_Vowels.Contains(letter)) said.Append(char.ToLowerInvariant(shown));
        }
        return said.ToString();
    }

    [GeneratedRegex(@"<[^<>]*>|\{\w+:?|\}|(?<words>[^<{}]+|<)")] private static partial Regex Kept();
}
