using PawBrawl.Backend.Hosted;
using TQGame.Json;

namespace PawBrawl.Online.Modules;

/// <summary>A record whose properties are the texts that the services keep, by key. A text that cannot be read leaves its property as it was.</summary>
public abstract class PlayFabDataDeserializer
{
    /// <summary>The texts that could not be read, by key.</summary>
    [Newtonsoft.Json.JsonIgnore] public Dictionary<string, string> Unread { get; } = [];

    /// <summary>For what the services tell of other players too. None without data.</summary>
    public static T? TryDeserializeUserData<T>(IEnumerable<KeyValuePair<string, string>>? data) where T : PlayFabDataDeserializer, new()
    {
        if (data == null) return null;
        var record = new T();
        record.ReadData(data);
        return record;
    }

    public void ReadData(IEnumerable<KeyValuePair<string, string>> data)
    {
        foreach (var entry in data)
            if (!SerializationHelper.Populate(SerializationHelper.FakeJsonFromDic([entry], GetType()), this, catchError: true)) Unread[entry.Key] = entry.Value;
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
