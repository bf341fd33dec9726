using System.Collections;
using System.Text.RegularExpressions;

namespace PawBrawl.Services.Names;

/// <summary>
/// Names of people: drawn from lists, or invented letter by letter in the manner of one list. A list is a text with commas
/// between its names.
/// </summary>
public sealed partial class NameGenerator : Component
{
    const string c_Folder = "NameGenerator/";
    const string c_Nobody = "ThereIsAnIssue";

    /// <summary>Stands for names that are too short.</summary>
    const string c_Replacement = "Sang";

    const int c_MostTries = 100, c_DeepestChain = 100, c_Shortest = 3;

    static readonly List<string[]> s_AllNameTemplates = [];
    static NameGenerator? s_StaticScript;
    static string[] s_NameTemplate = [];
    static bool s_Intialized;

    bool m_IsAllNameImported;

    /// <summary>Lists of this instance, read one a frame.</summary>
    public List<TextAsset> NameTemplatesData { get; set; } = [];

    /// <summary>Every list so far, in the order in which they were read.</summary>
    public static IReadOnlyList<string[]> AllNameTemplates => s_AllNameTemplates;

    /// <summary>Whether the lists of the instance are read. There must be one.</summary>
    public static bool IsAllNameImported => s_StaticScript!.m_IsAllNameImported;

    [GeneratedRegex(@"^\s+$[\r\n]* ", RegexOptions.Multiline)]
    private static partial Regex EmptyLines { get; }

    /// <summary>A name from the built-in lists; each list is as likely as the others.</summary>
    public static string GenerateName()
    {
        Intialize();
        if (s_AllNameTemplates.Count == 0) return c_Nobody;
        var template = Draw(s_AllNameTemplates);
        return template.Length == 0 ? c_Nobody : Draw(template);
    }

    /// <summary>Invents a name as long as those of a list.</summary>
    /// <param name="looseliness">2 to 4: how many letters decide the next one.</param>
    public static string GenerateName(int templateIndex, int looseliness)
    {
        var template = s_AllNameTemplates[templateIndex];
        return GenerateName(templateIndex, template.Max(name => name.Length), template.Min(name => name.Length), looseliness);
    }

    public static string GenerateName(int templateIndex, int maxLength, int minLength, int looseliness)
    {
        s_NameTemplate = s_AllNameTemplates[templateIndex];
        var order = Math.Clamp(looseliness, 2, 4);
        var name = Invent(order);
        for (var tries = 1; tries <= c_MostTries && (name.Length > maxLength || name.Length < minLength); tries++)
        {
            TQLog.Warning(name);
            name = Invent(order);
            if (tries == c_MostTries) TQLog.Error("too many try");
        }
        return SplitWords(name);
    }

    /// <summary>Adds letters to a text as the list in use would go on.</summary>
    public static string GeneratedName(string source, int order, int depth)
    {
        var context = source.Length > order ? source[^order..] : source;
        if (NextLetter(context) is not { } next || next == ' ') return source;

        var longer = source + next;
        if (depth < c_DeepestChain) return GeneratedName(longer, order, depth + 1);
        TQLog.Warning("Too deep " + longer);
        return longer;
    }

    public static void Intialize()
    {
        if (s_Intialized) return;
        s_Intialized = true;
        LoadAndImportNameTemplates();
    }

    public static void LoadAndImportNameTemplates()
    {
        LoadAndImportNameTemplate("FemaleHumanName");
        LoadAndImportNameTemplate("MaleHumanName");
        LoadAndImportNameTemplate("AsianName", 1);
    }

    /// <param name="minimum">Letters of the shortest name that is taken as it is.</param>
    public static void LoadAndImportNameTemplate(string name, int minimum = c_Shortest)
    {
        var template = AssetLoader.LoadAsset<TextAsset>(null, c_Folder + name);
        if (template.IsValid(name)) Import(template.Text, minimum);
    }

    protected override void OnCreate()
    {
        s_StaticScript = this;
        StartRoutine(ImportNameTemplates());
    }

    IEnumerator ImportNameTemplates()
    {
        foreach (var template in NameTemplatesData)
        {
            Import(template.Text, c_Shortest);
            yield return Wait.EndOfFrame;
        }
        m_IsAllNameImported = true;
    }

    static void Import(string text, int minimum) =>
        s_AllNameTemplates.Add([.. EmptyLines.Replace(text, "").Split(',', StringSplitOptions.RemoveEmptyEntries)
            .Select(name => name.Trim()).Select(name => name.Length < minimum ? c_Replacement : name)]);

    static string Invent(int order)
    {
        var seed = Draw(s_NameTemplate);
        return GeneratedName(seed[..Math.Min(order, seed.Length)], order, 0);
    }

    /// <summary>
    /// Each name of the list votes once, for what follows the first place in it that reads the same; a blank is the end.
    /// None when nothing does.
    /// </summary>
    static char? NextLetter(string context)
    {
        var votes = new List<(char Letter, int Count)>();
        var total = 0;
        foreach (var name in s_NameTemplate)
        {
            var at = name.IndexOf(context, StringComparison.Ordinal);
            if (at < 0) continue;
            var letter = at + context.Length < name.Length ? name[at + context.Length] : ' ';
            var known = votes.FindIndex(vote => vote.Letter == letter);
            if (known < 0) votes.Add((letter, 1));
            else votes[known] = (letter, votes[known].Count + 1);
            total++;
        }

        var drawn = total > 0 ? Lehmer.Range(0, total) : 0;
        foreach (var (letter, count) in votes)
            if ((drawn -= count) < 0) return letter;
        return null;
    }

    /// <summary>A capital inside a long name begins a second word.</summary>
    static string SplitWords(string name)
    {
        if (name.Length <= 5) return name;
        var length = name.Length;
        for (var i = 1; i < length; i++)
        {
            if (name[i] != char.ToUpperInvariant(name[i])) continue;
            name = name.Insert(i, " ");
            i++;
        }
        return name;
    }

    static T Draw<T>(IReadOnlyList<T> list) => list[Lehmer.Range(0, list.Count)];
}
