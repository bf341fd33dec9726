using System.Collections;
using System.Text.Json;

namespace PawBrawl.LocalServices.Api;

/// <summary>An input record or the arguments of an operation. Callers leave out what is 0, false or empty, so a missing field reads as that.</summary>
readonly struct Input(IReadOnlyDictionary<string, object?>? fields)
{
    const int c_LongestName = 100, c_MostEntries = 1000, c_LongestNumber = 40;

    /// <summary>At most, as it is written in JSON.</summary>
    const int c_BytesOfSign = 6;

    /// <summary>In a whole request, with names and brackets.</summary>
    const int c_MostValues = 5000;

    /// <summary>In memory, about as much as the largest take.</summary>
    const int c_BytesOfValue = 80;

    public IReadOnlyDictionary<string, object?>? Fields => fields;

    /// <summary>How much memory it takes when it is understood: a list of nothing is short to write and long to read. None for what is no JSON.</summary>
    /// <exception cref="ApiError">It has more values than any game sends, or far longer ones.</exception>
    public static int? Weigh(ReadOnlyMemory<byte> json, int longestText)
    {
        int values = 0;
        try
        {
            for (var reader = new Utf8JsonReader(json.Span); reader.Read();)
                if (++values > c_MostValues) throw ApiError.Invalid($"A request has at most {c_MostValues} values.");
                // Longer ones take far more time to read than to send.
                else if (reader.TokenType == JsonTokenType.Number && reader.ValueSpan.Length > c_LongestNumber) throw ApiError.Invalid($"A number has at most {c_LongestNumber} digits.");
                else if (reader.TokenType == JsonTokenType.String && reader.ValueSpan.Length / c_BytesOfSign > longestText) throw ApiError.Invalid($"A text has at most {longestText} characters.");
        }
        catch (JsonException) { return null; }
        return values * c_BytesOfValue + json.Length * sizeof(char);
    }

    /// <summary>None for a text that is no JSON object.</summary>
    public static Input? FromJson(ReadOnlyMemory<byte> json)
    {
        try
        {
            using var document = JsonDocument.Parse(json);
            return Plain(document.RootElement) is IReadOnlyDictionary<string, object?> fields ? new Input(fields) : null;
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException) // the latter for half a sign
        {
            return null;
        }
    }

    /// <summary>An entry of a list costs as much as a text of so many characters: there is an answer to each.</summary>
    const int c_LengthOfEntry = 200;

    /// <summary>Of all texts and lists in it.</summary>
    public int Length => LengthOf(fields);

    /// <exception cref="ApiError">This is more than any game sends, or no whole text.</exception>
    public void Check(int longestText) => Check(fields, longestText);

    public string Text(string name) => OptionalText(name) ?? "";
    public string? OptionalText(string name) => Value(name)?.ToString();
    public int Int(string name) => Value(name) as int? ?? 0;
    public bool Flag(string name) => OptionalFlag(name) ?? false;
    public bool? OptionalFlag(string name) => Value(name) as bool?;
    public DateTimeOffset? Time(string name) => Value(name) as DateTimeOffset?;

    /// <summary>A record whose fields are keys that the caller chose, each with a text; null texts are left out.</summary>
    public IReadOnlyDictionary<string, string> TextsByKey(string name) => (Value(name) as IReadOnlyDictionary<string, object?>)?
        .Where(field => field.Value != null).ToDictionary(field => field.Key, field => field.Value!.ToString()!) ?? [];

    public Input Record(string name) => new(Value(name) as IReadOnlyDictionary<string, object?>);
    public IEnumerable<Input> Records(string name) => Records(Value(name));
    public IEnumerable<IEnumerable<Input>> RecordLists(string name) => Entries(Value(name)).Select(Records);
    public IReadOnlyList<string> Texts(string name) => [.. Entries(Value(name)).Select(entry => entry.ToString()!)];

    object? Value(string name) => fields != null && fields.TryGetValue(name, out var value) ? value : null;

    static int LengthOf(object? value) => value switch
    {
        string text => text.Length,
        IEnumerable<KeyValuePair<string, object?>> record => record.Sum(static field => field.Key.Length + LengthOf(field.Value)),
        IEnumerable list => list.Cast<object?>().Sum(static entry => c_LengthOfEntry + LengthOf(entry)),
        _ => 0,
    };

    static void Check(object? value, int longestText)
    {
        switch (value)
        {
            case string text when text.Length > longestText: throw ApiError.Invalid($"'{text[..Math.Min(text.Length, 20)]}...' is too long.");
            // JSON lets none in, but a query can hold texts of its own. Neither names nor passwords can be compared with it.
            case string text when HasHalfSign(text): throw ApiError.Invalid("A text has half a sign in it.");
            case string: break;
            case IEnumerable<KeyValuePair<string, object?>> record:
                foreach (var (name, field) in record)
                {
                    Check(name, c_LongestName);
                    Check(field, longestText);
                }
                break;
            case IEnumerable list:
                int count = 0;
                foreach (object? entry in list)
                {
                    if (++count > c_MostEntries) throw ApiError.Invalid($"A list has at most {c_MostEntries} entries.");
                    Check(entry, longestText);
                }
                break;
        }
    }

    static bool HasHalfSign(string text)
    {
        for (int i = 0; i < text.Length; i++)
        {
            if (!char.IsSurrogate(text[i])) continue;
            if (!char.IsSurrogatePair(text, i)) return true;
            i++;
        }
        return false;
    }

    static object? Plain(JsonElement element) => element.ValueKind switch
    {
        JsonValueKind.Object => element.EnumerateObject().DistinctBy(field => field.Name).ToDictionary(field => field.Name, field => Plain(field.Value)),
        JsonValueKind.Array => element.EnumerateArray().Select(Plain).ToList(),
        JsonValueKind.String => element.GetString(),
        JsonValueKind.Number => element.TryGetInt32(out var number) ? (object)number : element.GetDouble(),
        JsonValueKind.True => true,
        JsonValueKind.False => false,
        _ => null,
    };

    static IEnumerable<Input> Records(object? list) => Entries(list).Select(entry => new Input(entry as IReadOnlyDictionary<string, object?>));
    static IEnumerable<object> Entries(object? list) => (list as IEnumerable)?.Cast<object?>().OfType<object>() ?? [];
}
