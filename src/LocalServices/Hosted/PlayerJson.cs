using System.Collections.Concurrent;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>
/// Reads what a player's game has written, and others are shown. Whatever some reader could stumble over is not read at all: doubled
/// names, halves of signs, numbers without end, and what is far longer or deeper than games write it.
/// </summary>
static class PlayerJson
{
    const int c_Longest = 4000, c_LongestNumber = 32, c_MostKnown = 500;

    /// <summary>The same players stand in many lists.</summary>
    static readonly ConcurrentDictionary<string, JsonObject?> s_Known = [];

    static readonly JsonDocumentOptions s_Strict = new() { AllowDuplicateProperties = false, MaxDepth = 16 };

    /// <summary>None for a text that is no such object. Not to be changed: others get the same.</summary>
    public static JsonObject? Read(string? text)
    {
        if (text == null || text.Length > c_Longest) return null;
        if (s_Known.TryGetValue(text, out var known)) return known;
        if (s_Known.Count >= c_MostKnown) s_Known.Clear();
        return s_Known[text] = Parse(text);
    }

    static JsonObject? Parse(string text)
    {
        try
        {
            using var document = JsonDocument.Parse(text, s_Strict);
            return document.RootElement.ValueKind == JsonValueKind.Object && IsReadable(document.RootElement) ? JsonObject.Create(document.RootElement.Clone()) : null;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException)
        {
            return null;
        }
    }

    static bool IsReadable(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.Object => element.EnumerateObject().All(static field => field.Name != null && IsReadable(field.Value)),
        JsonValueKind.Array => element.EnumerateArray().All(IsReadable),
        JsonValueKind.String => element.GetString() != null,
        JsonValueKind.Number => element.GetRawText().Length <= c_LongestNumber && double.IsFinite(element.GetDouble()),
        _ => true,
    };
}
