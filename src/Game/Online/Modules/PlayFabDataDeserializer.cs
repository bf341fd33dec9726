using PawBrawl.Backend.Hosted;
using TQGame.Json;

namespace PawBrawl.Online.Modules;

/// <summary>A record whose properties are the texts that the services keep, by key. A text that cannot be read leaves its property as it was.</summary>
public abstract class PlayFabDataDeserializer
{
    /// <summary>Keys whose texts could not be read: to save them would replace what is stored by defaults.</summary>
    [Newtonsoft.Json.JsonIgnore] public List<string> UnreadKeys { get; } = [];

    public void ReadData(IEnumerable<KeyValuePair<string, string>> data)
    {
        foreach (var entry in data)
            if (!SerializationHelper.Populate(SerializationHelper.FakeJsonFromDic([entry], GetType()), this, catchError: true)) UnreadKeys.Add(entry.Key);
    }
}

/// <summary>A module whose data are texts by key.</summary>
public abstract class PlayFabTextModule<T> : PlayFabModule<T, TextData> where T : PlayFabDataDeserializer, new()
{
    protected override T Build(TextData answer, T? held)
    {
        var record = new T();
        record.ReadData(answer.Data);
        return record;
    }
}
