using Newtonsoft.Json;

namespace PawBrawl.Data.Loadouts;

/// <summary>
/// For records inside a player's data: each reading makes records of its own. Were they shared by their ids, to look at another
/// player's profile could change what this one wears.
/// </summary>
sealed class ReadAnew : JsonConverter
{
    public override bool CanRead => false;
    public override bool CanWrite => false;
    public override bool CanConvert(Type type) => true;
    public override object? ReadJson(JsonReader reader, Type type, object? held, JsonSerializer serializer) => throw new NotSupportedException();
    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();
}
