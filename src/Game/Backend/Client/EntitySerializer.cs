/*
 * Turns a JSON object into an entity by filling the held instance, else the one EntityManager has
 * under that id and type, else a fresh one.
 */
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;
using PawBrawl.Backend.Requests;

namespace PawBrawl.Backend.Client;

/// <summary>Reads an entity into the object that already stands for it, if there is one.</summary>
sealed class EntitySerializer : JsonConverter
{
    public override bool CanWrite => false;

    public override bool CanConvert(Type type) => typeof(Entity).IsAssignableFrom(type);

    public override object? ReadJson(JsonReader reader, Type type, object? held, JsonSerializer serializer)
    {
        if (reader.TokenType == JsonToken.Null) return null;
        var json = JObject.Load(reader);
        var id = json.GetValue("id", StringComparison.OrdinalIgnoreCase);
        // A missing id passes, but an explicit JSON null is refused like a number.
        if (id is { Type: not JTokenType.String }) throw new JsonSerializationException("Entity Id is not a string");

        var entity = held as Entity;
        bool isNew = entity == null && (id == null || !EntityManager.TryGetValue((string)id!, type, out entity));
        entity ??= (Entity)Activator.CreateInstance(type)!;
        // Populate fills this very instance; deserializing the type again would come back into
        // this converter without end.
        using (var content = json.CreateReader()) serializer.Populate(content, entity);
        // Registration waits until the members, id included, are filled in.
        if (isNew) entity.RegisterToManager();
        return entity;
    }

    public override void WriteJson(JsonWriter writer, object? value, JsonSerializer serializer) => throw new NotSupportedException();
}
