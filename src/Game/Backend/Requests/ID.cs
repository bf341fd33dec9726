/*
 * Wraps an id in its own value type that converts to and from string, while IDSerializer keeps it
 * a bare string in JSON instead of an object with a Text member.
 */
using Newtonsoft.Json;

namespace PawBrawl.Backend.Requests;

/// <summary>The backend's id of a record: a text, which may be absent.</summary>
[JsonConverter(typeof(IDSerializer))]
public readonly record struct ID(string? Text)
{
    public static implicit operator ID(string? text) => new(text);
    public static implicit operator string?(ID id) => id.Text;
    public override string ToString() => Text ?? "";
}

sealed class IDSerializer : JsonConverter<ID>
{
    public override void WriteJson(JsonWriter writer, ID value, JsonSerializer serializer) => writer.WriteValue(value.Text);

    /// <summary>
    /// A number is refused rather than turned into text; null gives an ID without text.
    /// </summary>
    public override ID ReadJson(JsonReader reader, Type type, ID old, bool hasOld, JsonSerializer serializer) => reader.TokenType switch
    {
        JsonToken.String => (string)reader.Value!,
        JsonToken.Null => default(ID),
        _ => throw new InvalidCastException($"An id is text, not {reader.TokenType}."),
    };
}
