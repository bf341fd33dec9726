using System.Globalization;
using System.Text.Encodings.Web;
using System.Text.Json;
using PawBrawl.Backend.Hosted;
using PawBrawl.Texts;

namespace PawBrawl.LocalServices.Content;

/// <summary>
/// The texts that players read from the services, out of the same tables as the game's own. Where one is stored or refused it
/// stands as "@Id", or as "@["Id", about...]" with what its places stand for; whoever asks gets it in the language of his game.
/// </summary>
sealed class ServiceTexts
{
    /// <summary>It is read for each text anew.</summary>
    const int c_LongestWish = 500;

    static readonly AsyncLocal<string?> s_Asked = new();
    static readonly JsonSerializerOptions s_Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    readonly Dictionary<string, Lazy<Dictionary<string, string>>> m_Tables;

    /// <param name="folder">With a table for each language.</param>
    public ServiceTexts(string folder) => m_Tables = (Directory.Exists(folder) ? Directory.EnumerateFiles(folder, "*.texts") : [])
        .ToDictionary(file => Path.GetFileNameWithoutExtension(file), static file => new Lazy<Dictionary<string, string>>(() => LanguageTable.Load(file)));

    /// <summary>In which language the request that is being answered wants its texts: what its header "Accept-Language" says.</summary>
    public static string? Asked { get => s_Asked.Value; set => s_Asked.Value = value is { Length: > c_LongestWish } ? null : value; }

    /// <summary>Of the language in which whoever asks is answered, such as "de-DE".</summary>
    public string Culture => Language.CultureOf(LanguageOf(Asked)) ?? "en-US";

    /// <summary>A text with what its places stand for, which may be such texts again.</summary>
    public static string With(string id, params object[] about) => "@" + JsonSerializer.Serialize<object[]>([id, .. about], s_Plain);

    /// <summary>In the language of whoever asks. What names no text is one already.</summary>
    public string Say(string text) => Asked == Pseudo.c_Culture && text.StartsWith('@') ? Pseudo.Of(Say(text, Language.c_English)) : Say(text, LanguageOf(Asked));

    /// <summary>In every language that there is, by cultures.</summary>
    public Dictionary<string, string> SayToAll(string text)
    {
        var all = new Dictionary<string, string> { [BackendCatalogItem.c_AllLanguages] = Say(text, Language.c_English) };
        foreach (string language in m_Tables.Keys)
            if (language != Language.c_English && Language.CultureOf(language) is { } culture) all[culture] = Say(text, language);
        return all;
    }

    string Say(string text, string language)
    {
        if (!text.StartsWith('@')) return text;
        if (!text.StartsWith("@[")) return Find(text[1..], language) ?? text;
        try
        {
            using var parts = JsonDocument.Parse(text.AsMemory(1));
            object?[] about = [.. parts.RootElement.EnumerateArray().Skip(1).Select(part => part.ValueKind == JsonValueKind.Number ? (object)part.GetInt32() : Say(part.GetString() ?? "", language))];
            return Find(parts.RootElement[0].GetString() ?? "", language) is { } found ? Places.Fill(found, language, CultureInfo.InvariantCulture, about) : text;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException or FormatException or IndexOutOfRangeException) { return text; }
    }

    string? Find(string id, string language) =>
        m_Tables.TryGetValue(language, out var table) && table.Value.TryGetValue(id, out var text) ? text
        : language != Language.c_English ? Find(id, Language.c_English) : null;

    /// <summary>The first of those wanted that there is: "de-DE, de;q=0.9, en;q=0.8".</summary>
    string LanguageOf(string? wanted)
    {
        foreach (string part in (wanted ?? "").Split(',', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries))
            if (Language.OfCulture(part) is { } language && m_Tables.ContainsKey(language)) return language;
        return Language.c_English;
    }
}
