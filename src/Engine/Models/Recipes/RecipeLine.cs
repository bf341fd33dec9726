using System.Globalization;
using System.Numerics;

namespace PawBrawl.Engine.Models.Recipes;

/// <summary>
/// One line of a recipe: a word, values in order, and options written as name=value. What a line does not ask for is
/// refused by <see cref="End"/>, so a typo never goes unseen.
/// </summary>
sealed class RecipeLine
{
    readonly string m_File;
    readonly int m_Number;
    readonly List<string> m_Values = [];
    readonly Dictionary<string, string> m_Options = [];
    int m_Next;

    /// <summary>The first word without its "~".</summary>
    public string Word { get; }

    /// <summary>"~" after the word: one on the left, one on the right.</summary>
    public bool Both { get; }

    RecipeLine(string file, int number, string[] words)
    {
        m_File = file;
        m_Number = number;
        Word = words[0].TrimEnd('~');
        Both = words[0].EndsWith('~');
        foreach (var word in words.AsSpan(1))
        {
            var sign = word.IndexOf('=');
            if (sign < 0) m_Values.Add(word);
            else if (!m_Options.TryAdd(word[..sign], word[(sign + 1)..])) throw Error($"\"{word[..sign]}\" stands there twice");
        }
    }

    /// <summary>None for an empty line. "#" begins a comment.</summary>
    public static RecipeLine? Parse(string file, int number, string text)
    {
        var comment = text.IndexOf('#');
        if (comment >= 0) text = text[..comment];
        var words = text.Split([' ', '\t', '\r'], StringSplitOptions.RemoveEmptyEntries);
        return words.Length == 0 ? null : new(file, number, words);
    }

    public bool HasMore => m_Next < m_Values.Count;

    public string Text(string what) =>
        HasMore ? m_Values[m_Next++] : throw Error($"{Word} needs {what} as value {m_Next + 1}");

    public float Number(string what) => Number(Text(what), what);

    public Vector3 Vector(string what) => new(Number(what + " x"), Number(what + " y"), Number(what + " z"));

    public string? Option(string name) => m_Options.Remove(name, out var value) ? value : null;

    public float Option(string name, float otherwise) =>
        Option(name) is { } value ? Number(value, name) : otherwise;

    public Vector3 Option(string name, Vector3 otherwise)
    {
        if (Option(name) is not { } value) return otherwise;
        var parts = value.Split(',');
        if (parts.Length != 3) throw Error($"{name} needs three numbers with commas, not \"{value}\"");
        return new(Number(parts[0], name), Number(parts[1], name), Number(parts[2], name));
    }

    public void End()
    {
        if (HasMore) throw Error($"\"{m_Values[m_Next]}\" is one value too many for {Word}");
        if (m_Options.Count > 0) throw Error($"{Word} knows no \"{m_Options.Keys.First()}=\"");
    }

    public RecipeException Error(string problem) => new(m_File, m_Number, problem);

    float Number(string text, string what) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) && float.IsFinite(value)
            ? value
            : throw Error($"{what} must be a number, not \"{text}\"");
}
