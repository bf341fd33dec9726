using System.Reflection;
using System.Text.Json;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;
using PawBrawl.Backend.Client;

namespace TQGame.Json;

/// <summary>Between typed records and the texts by key that the services keep for players, most of which are JSON.</summary>
public static class SerializationHelper
{
    static JsonSerializerSettings? s_SerializerSettings;

    public static JsonSerializerSettings SerializerSettings
    {
        get => s_SerializerSettings ??= new JsonSerializerSettings
        {
            ContractResolver = new PrivateAndCollectionClearingContractResolver(),
            Converters = [new StringEnumConverter(), new TimeSpanConverter(), new UnityTypeConverter()],
            NullValueHandling = NullValueHandling.Ignore,
            DateParseHandling = DateParseHandling.None,
        };
        set => s_SerializerSettings = value;
    }

    /// <summary>One JSON object with a member for each key. A text that is JSON itself goes in as it is, any other as text.</summary>
    /// <param name="record">The class that will read it: its own texts stay texts, also one that looks like a number.</param>
    public static string FakeJsonFromDic(IEnumerable<KeyValuePair<string, string>> data, Type? record = null)
    {
        var members = record != null ? (SerializerSettings.ContractResolver!.ResolveContract(record) as JsonObjectContract)?.Properties : null;
        return "{" + string.Join(", ", data.Select(entry => $"{JsonConvert.ToString(entry.Key)} : {(IsText(entry) ? JsonConvert.ToString(entry.Value) : entry.Value)}")) + "}";

        bool IsText(KeyValuePair<string, string> entry) =>
            !IsValidJson(entry.Value) || entry.Value[0] != '"' && members?.GetClosestMatchProperty(entry.Key)?.PropertyType == typeof(string);
    }

    public static bool IsValidJson(string? json)
    {
        if (string.IsNullOrEmpty(json)) return false;
        try
        {
            JsonDocument.Parse(json).Dispose();
            return true;
        }
        catch (System.Text.Json.JsonException)
        {
            return false;
        }
    }

    /// <summary>Fills a record with what is there; all else stays.</summary>
    /// <param name="catchError">A text that cannot be read is only logged.</param>
    /// <returns>False after an error: part of the text may have been taken over.</returns>
    public static bool Populate(string json, object target, bool catchError)
    {
        try
        {
            JsonConvert.PopulateObject(json, target, SerializerSettings);
            return true;
        }
        catch (Exception e) when (catchError)
        {
            TQLog.Error("Populate() - unable to read data from json: \n" + json);
            TQLog.Error(e.ToString());
            return false;
        }
    }

    public static object? GetDefault(Type type) => type.IsValueType ? Activator.CreateInstance(type) : null;

    /// <summary>Each public property as JSON, under the name that its attribute gives it or its own. None, with an error in the log, when that fails.</summary>
    public static Dictionary<string, string>? SerializeAsDictionary<T>(T obj) where T : notnull
    {
        try
        {
            return obj.GetType().GetProperties(BindingFlags.Public | BindingFlags.Instance).Where(p => !p.IsDefined(typeof(JsonIgnoreAttribute)))
                .ToDictionary(p => p.GetCustomAttribute<JsonPropertyAttribute>()?.PropertyName ?? p.Name, p => JsonConvert.SerializeObject(p.GetValue(obj), SerializerSettings));
        }
        catch (Exception e)
        {
            TQLog.Error("SerializeAsDictionary() failed - " + e);
            return null;
        }
    }
}
