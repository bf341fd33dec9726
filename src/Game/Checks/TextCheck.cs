using System.Text.RegularExpressions;
using PawBrawl.Data.Sheets;
using PawBrawl.Engine.Content;
using PawBrawl.Texts;

namespace PawBrawl.Checks;

/// <summary>The tables of texts, and every text that a template shows by its id.</summary>
public sealed partial class TextCheck : IContentCheck
{
    public string Check(Assets assets, Action<ContentError> report)
    {
        var english = ReadTable(assets, ESystemLanguage.English, report);
        if (english.Count == 0) report(new ContentError($"{GameContent.c_Texts}/English.texts", 0, "", "there are no English texts"));
        int languages = 1;
        for (var language = ESystemLanguage.Afrikaans; language < ESystemLanguage.Unknown; language++)
        {
            if (language == ESystemLanguage.English || !assets.Exists(typeof(TextAsset), $"{GameContent.c_Texts}/{language}")) continue;
            languages++;
            var table = ReadTable(assets, language, report);
            foreach (string id in english.Keys.Where(id => !table.ContainsKey(id))) report(new ContentError($"{GameContent.c_Texts}/{language}.texts", 0, $"text '{id}'", "it is not translated"));
            foreach (var (id, (text, line)) in table)
            {
                if (!english.TryGetValue(id, out var original)) report(new ContentError($"{GameContent.c_Texts}/{language}.texts", line, $"text '{id}'", "there is no such text in English"));
                else if (!Places(text).SetEquals(Places(original.Text))) report(new ContentError($"{GameContent.c_Texts}/{language}.texts", line, $"text '{id}'", "its places such as {0} are not those of the English text"));
            }
        }
        int shown = 0;
        foreach (var file in assets.Files.Where(static f => f.Extension is ".xml" or ".scene"))
        {
            var lines = file.ReadText().Split('\n');
            for (int i = 0; i < lines.Length; i++)
                foreach (System.Text.RegularExpressions.Match match in ShownId().Matches(lines[i]))
                {
                    shown++;
                    if (!english.ContainsKey(match.Groups[1].Value)) report(new ContentError(file.Name, i + 1, "", $"there is no text '{match.Groups[1].Value}'"));
                }
        }
        return $"{english.Count} texts in {languages} language{(languages > 1 ? "s" : "")}, shown {shown} times by templates";
    }

    static Dictionary<string, (string Text, int Line)> ReadTable(Assets assets, ESystemLanguage language, Action<ContentError> report)
    {
        var texts = new Dictionary<string, (string, int)>();
        if (assets.Find(typeof(TextAsset), $"{GameContent.c_Texts}/{language}", "") is not TextAsset table) return texts;
        foreach (var (id, text, line) in LanguageTable.Read(table.Text, (line, fault) => report(new ContentError(table.File, line, "", fault))))
        {
            if (!texts.TryAdd(id, (text, line))) report(new ContentError(table.File, line, $"text '{id}'", "it is there twice"));
            if (text.Trim().Length == 0) report(new ContentError(table.File, line, $"text '{id}'", "it is empty"));
        }
        return texts;
    }

    static HashSet<string> Places(string text) => [.. Place().Matches(text).Select(static m => m.Value)];

    [GeneratedRegex(@"\{\d+[^}]*\}")] private static partial Regex Place();
    [GeneratedRegex(@"(?:=""|>)@([\w./]+)")] private static partial Regex ShownId();
}
