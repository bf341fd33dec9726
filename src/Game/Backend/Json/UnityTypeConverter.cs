/*
 * Reads and writes colours for the serializer settings in SerializationHelper, which register this
 * converter. The serializer asks CanConvert first, then hands over the value or the reader. A
 * colour that cannot be read is logged and replaced by a default, so one bad entry does not stop
 * the rest of a record from loading.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace TQGame.Json;

/// <summary>Colours as an object with "r", "g", "b" and "a" from 0 to 1.</summary>
public sealed class UnityTypeConverter : JsonConverter
{
    public override bool CanConvert(Type objectType) => IsUnityEngineType(objectType);

    /// <summary>
    /// Unwraps a nullable first, so Color and Color? are both accepted.
    /// </summary>
    public static bool IsUnityEngineType(Type objectType) => (Nullable.GetUnderlyingType(objectType) ?? objectType) == typeof(Color);

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer)
    {
        if (value is Color color) new JObject { ["r"] = color.R, ["g"] = color.G, ["b"] = color.B, ["a"] = color.A }.WriteTo(writer);
        else writer.WriteNull();
    }

    public override object? ReadJson(JsonReader reader, Type objectType, object? existingValue, JsonSerializer serializer)
    {
        if (reader.TokenType == JsonToken.Null) return null;
        try
        {
            var parts = JObject.Load(reader);
            // A missing part counts as 0, but missing alpha as 1: {"r": 1} becomes opaque red (1,
            // 0, 0, 1).
            return new Color(Part("r", 0), Part("g", 0), Part("b", 0), Part("a", 1));

            float Part(string name, float missing) => parts[name]?.Value<float>() ?? missing;
        }
        catch (Exception e) when (e is JsonException or FormatException or InvalidCastException)
        {
            TQLog.Error($"A colour cannot be read: {e.Message}");
            return SerializationHelper.GetDefault(objectType);
        }
    }
}
