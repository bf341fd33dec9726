using System.Text.RegularExpressions;
using System.Xml;

namespace PawBrawl.Texts;

/// <summary>The file with a language's texts, as the game and its services read it.</summary>
public static partial class LanguageTable
{
    static readonly XmlReaderSettings s_Rules = new() { DtdProcessing = DtdProcessing.Prohibit, XmlResolver = null };

    /// <summary>Takes the texts out of a table as they are written there. What cannot be read is reported with its line.</summary>
    public static IEnumerable<(string Id, string Text, int Line)> Read(string table, Action<int, string> report)
    {
        using var reader = XmlReader.Create(new StringReader(table), s_Rules);
        var place = (IXmlLineInfo)reader;
        while (true)
        {
            try
            {
                if (!reader.Read()) yield break;
            }
            catch (XmlException e)
            {
                report(e.LineNumber, e.Message);
                yield break;
            }
            if (reader.NodeType != XmlNodeType.Element || reader.LocalName != "Text") continue;
            if (reader.AttributeCount >= 2) yield return (reader.GetAttribute(0), reader.GetAttribute(1), place.LineNumber);
            else report(place.LineNumber, "Some elements were not readable due to a Null pointer");
        }
    }

    /// <summary>Words that no line may cut, of a language that writes them without gaps; none for others.</summary>
    public static HashSet<string> WordsOf(string table) => [.. WordList().Matches(table).SelectMany(static list => list.Groups[1].Value.Split(' ', StringSplitOptions.RemoveEmptyEntries))];

    /// <summary>The texts of a file by their ids, as they are shown. The game's own check tells of what is wrong in it.</summary>
    public static Dictionary<string, string> Load(string file)
    {
        var texts = new Dictionary<string, string>();
        foreach (var (id, text, _) in Read(File.ReadAllText(file), static (_, _) => { })) texts.TryAdd(id, Clean(text));
        return texts;
    }

    /// <summary>Plain quotes and dashes, line ends from \n, and spaces that must not break a line.</summary>
    public static string Clean(string text)
    {
        text = text.Replace(@"\t", "\t").Replace('\u2013', '-').Replace('\u2019', '\'').Replace('\u201C', '"').Replace('\u201D', '"').Replace("\u2026", "...");
        text = LineEnd().Replace(text, "\n");
        return UnbreakableSpace().Replace(text, "\u00A0").Trim('\n', '\t', ' ');
    }

    [GeneratedRegex(@"<Words text=""([^""]*)""")] private static partial Regex WordList();
    [GeneratedRegex(@" *(?:\\n|\u00A7) *")] private static partial Regex LineEnd();
    [GeneratedRegex(@" (?=[!?$:;\u00A3\u20AC\u00BB])|(?<=[-\u00AB]) ")] private static partial Regex UnbreakableSpace();
}
