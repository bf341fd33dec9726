/*
 * Lets Newtonsoft.Json carry plain and nullable time spans as strings, with XmlConvert translating
 * both ways.
 */
using System.Xml;
using Newtonsoft.Json;

namespace PawBrawl.Backend.Client;

/// <summary>Time spans as ISO 8601 durations, such as PT1H30M.</summary>
public sealed class TimeSpanConverter : JsonConverter
{
    public override bool CanConvert(Type type) => type == typeof(TimeSpan) || type == typeof(TimeSpan?);

    /// <summary>
    /// 36 hours become "P1DT12H"; a null string is written as JSON null.
    /// </summary>
    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) =>
        writer.WriteValue(value is TimeSpan span ? XmlConvert.ToString(span) : null);

    /// <summary>
    /// Text that is no duration, even an empty one, throws FormatException.
    /// </summary>
    public override object? ReadJson(JsonReader reader, Type type, object? old, JsonSerializer serializer) =>
        reader.TokenType == JsonToken.Null ? null : XmlConvert.ToTimeSpan(reader.Value?.ToString() ?? "");
}
