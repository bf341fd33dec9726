/*
 * Carries a Newtonsoft JSON tree inside typed models, with the converter below reading and writing
 * the bare tree instead of an object wrapped around it.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace PawBrawl.Backend.Client;

/// <summary>A JSON object taken as it came.</summary>
[JsonConverter(typeof(JSONObjectSerializer))]
public readonly struct JSONObject(JObject? value)
{
    /// <summary>
    /// Null in a default struct, which gives an empty string as text but null as JSON.
    /// </summary>
    [JsonIgnore] public JObject? JObject { get; } = value;

    public static implicit operator JSONObject(JObject value) => new(value);
    public static implicit operator string(JSONObject o) => o.ToString();
    public override string ToString() => JObject?.ToString() ?? "";
}

sealed class JSONObjectSerializer : JsonConverter<JSONObject>
{
    public override void WriteJson(JsonWriter writer, JSONObject value, JsonSerializer serializer)
    {
        if (value.JObject == null) writer.WriteNull();
        else value.JObject.WriteTo(writer);
    }

    /// <summary>
    /// Load accepts only an object; an array or plain value throws.
    /// </summary>
    public override JSONObject ReadJson(JsonReader reader, Type type, JSONObject old, bool hasOld, JsonSerializer serializer) => JObject.Load(reader);
}
