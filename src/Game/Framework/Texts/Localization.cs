using System.Text.RegularExpressions;
using PawBrawl.Texts;

namespace PawBrawl.Framework.Texts;

/// <summary>What a lookup gives for a missing id or an empty text.</summary>
public enum EMissingTextBehaviour { KeepEmpty = 0, DisplayKey = 1, DefaultString = 2 }

/// <summary>
/// The texts of the current language by their ids. Each language has one table, "Localization/French.texts" in the
/// package of built-in assets; one that is missing is replaced by the English one.
/// </summary>
public sealed partial class Localization : TQObject
{
    const string c_English = nameof(ESystemLanguage.English);

    static Localization? s_Instance;

    readonly Dictionary<string, string> m_LocalizedTexts = [];
    HashSet<string> m_Words = [];
    string m_Language = c_English, m_TextLanguage = c_English;

    /// <summary>The texts were replaced by those of another language.</summary>
    public static event Action? OnLoadLanguage;

    public static EMissingTextBehaviour MissingCase { get; set; }
    public static string MissingKeyString { get; set; } = "Missing TextId ({0})";
    public static string MissingValueString { get; set; } = "Missing Translation ({0})";

    /// <summary>Reports unknown ids in <see cref="Contains(string)"/>.</summary>
    public static bool LogCheckValidity { get; set; } = true;

    /// <summary>Shrinks runs of spaces to one when a language is loaded.</summary>
    public static bool CleanMultiWhiteSpace { get; set; }

    static Localization Current
    {
        get
        {
            if (s_Instance != null) return s_Instance;
            s_Instance = new Localization();
            s_Instance.LoadLanguage(World.Options.Language is { Length: > 0 } told ? told : SystemLanguage.OfDevice.ToString(), fallback: true);
            return s_Instance;
        }
    }

    /// <summary>Loads a language, or English in its place. False when neither exists; the texts then stay.</summary>
    public static bool LoadLanguage(string language) => Current.LoadLanguage(language, fallback: true);
    public static bool LoadLanguage(ESystemLanguage language) => LoadLanguage(language.ToString());

    /// <summary>When the program starts: it may have been told to speak another one this time.</summary>
    public static bool LoadFirstLanguage(ESystemLanguage language) => LoadLanguage(World.Options.Language is { Length: > 0 } told ? told : language.ToString());

    /// <summary>The language last asked for, even if English stands in for it.</summary>
    public static string GetLanguage() => Current.m_Language;
    public static ESystemLanguage GetLanguageAsSystemLanguage() => Misc.ParseEnum(GetLanguage(), ESystemLanguage.Unknown);

    /// <summary>The culture of the texts, such as "fr-FR": what the services are asked to speak. May be read in any thread.</summary>
    public static string Culture { get; private set; } = "en-US";

    /// <summary>The one that the texts are in.</summary>
    public static ESystemLanguage TextLanguage => Misc.ParseEnum(Current.m_TextLanguage, ESystemLanguage.Unknown);

    /// <summary>What no line of a text may cut, where words have no gaps between them.</summary>
    public static HashSet<string> Words => Current.m_Words;

    /// <summary>Never fails: see <see cref="MissingCase"/>.</summary>
    public static string GetLocalizedText(string textId)
    {
        GetLocalizedText(textId, out string text);
        return text;
    }

    /// <summary>The text with what its places stand for: a number, a name, another text.</summary>
    public static string GetLocalizedText(string textId, params ReadOnlySpan<object?> about)
    {
        object?[] values = [.. about];
        return Remember(Places.Fill(GetLocalizedText(textId), Current.m_TextLanguage, DisplayHelper.CurrentCultureInfo, values),
            () => GetLocalizedText(textId, Array.ConvertAll(values, RetellPart)));
    }

    /// <summary>The same for a text that calls its place by a name.</summary>
    public static string Fill(string text, string place, object? value) =>
        Remember(Places.Fill(text, Current.m_TextLanguage, DisplayHelper.CurrentCultureInfo, name => (name == place, value)), () => Fill(Retell(text), place, RetellPart(value)));

    /// <summary>Of somebody or something whose name is also the id of a text; of others as it is.</summary>
    public static string NameOf(string? name) => name != null && GetLocalizedText(name, out string text) && text.Length > 0 ? text : name ?? "";

    /// <summary>A text in all languages that the game is made for, to know it again where it was stored. Reads every table.</summary>
    public static IEnumerable<string> InEveryLanguage(string textId) => Enum.GetNames<ESystemLanguage>().Where(static language => Language.CultureOf(language) != null)
        .Select(static language => Misc.LoadAsset<TextAsset>("Localization/" + language)).OfType<TextAsset>()
        .SelectMany(static table => LanguageTable.Read(table.Text, static (_, _) => { })).Where(entry => entry.Id == textId).Select(static entry => entry.Text);

    /// <summary>The text of an object's name; empty, with a line in the log, when there is none.</summary>
    public static string GetLocalizedText(object textId) => Contains(textId.ToString()!) ? Current.m_LocalizedTexts[textId.ToString()!] : "";

    /// <summary>Whether the id is known, and its text.</summary>
    public static bool GetLocalizedText(string textId, out string localizedText)
    {
        bool isKnown = Current.m_LocalizedTexts.TryGetValue(textId, out var text);
        localizedText = !string.IsNullOrEmpty(text) ? text : MissingCase switch
        {
            EMissingTextBehaviour.DisplayKey => textId,
            EMissingTextBehaviour.DefaultString => string.Format(isKnown ? MissingValueString : MissingKeyString, textId),
            _ => "",
        };
        return isKnown;
    }

    public static bool Contains(string textId) => Contains(textId, log: true);

    public static bool Contains(string textId, bool log)
    {
        bool isKnown = Current.m_LocalizedTexts.ContainsKey(textId);
        if (!isKnown && log && LogCheckValidity) TQLog.Error("Unknown text ID : " + textId);
        return isKnown;
    }

    bool LoadLanguage(string language, bool fallback)
    {
        string textLanguage = language;
        bool isPseudo = language == Pseudo.c_Language && World.Options.Development;
        var table = language.Length > 0 ? Misc.LoadAsset<TextAsset>("Localization/" + language) : null;
        if (table == null)
        {
            if (!fallback) return false;
            table = Misc.LoadAsset<TextAsset>("Localization/" + (textLanguage = c_English));
            if (table == null)
            {
                TQLog.Error($"Unable to find: {language} neither English");
                return false;
            }
        }
        m_Replaced = m_LocalizedTexts.Where(static entry => entry.Value.Length > 0).DistinctBy(static entry => entry.Value, ReferenceEqualityComparer.Instance)
            .ToDictionary(static entry => entry.Value, static entry => entry.Key, (IEqualityComparer<string>)ReferenceEqualityComparer.Instance);
        m_LocalizedTexts.Clear();
        foreach (var (id, text, line) in LanguageTable.Read(table.Text, (line, fault) => TQLog.Error($"{table.File}({line}): {fault}")))
            if (!m_LocalizedTexts.TryAdd(id, TransformArabicString(Clean(text), false)[0]))
                TQLog.Error($"{table.File}({line}): You have entered the same entry twice: {id}");
        m_Words = LanguageTable.WordsOf(table.Text);
        if (isPseudo)
            foreach (string id in m_LocalizedTexts.Keys) m_LocalizedTexts[id] = Pseudo.Of(m_LocalizedTexts[id]);
        // What is not translated yet is shown in English.
        if (language != c_English && Misc.LoadAsset<TextAsset>("Localization/" + c_English) is { } english && english != table)
            foreach (var (id, text, _) in LanguageTable.Read(english.Text, static (_, _) => { })) m_LocalizedTexts.TryAdd(id, Clean(text));
        (m_Language, m_TextLanguage) = (language, textLanguage);
        Culture = isPseudo ? Pseudo.c_Culture : Language.CultureOf(textLanguage) ?? "en-US";
        DisplayHelper.OnLoadLanguage();
        OnLoadLanguage?.Invoke();
        m_Replaced.Clear();
        return true;
    }

    static string Clean(string text) => LanguageTable.Clean(CleanMultiWhiteSpace ? ManySpaces().Replace(text, " ") : text);

    [GeneratedRegex(" {2,}")] private static partial Regex ManySpaces();
}
