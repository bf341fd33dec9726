using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace PawBrawl.Backend.Client;

enum QueryType { Item, Collection }

/// <summary>Runs a query once: posts it and turns the answer into values or an error.</summary>
sealed class GraphQueryExecutor<T, TSource>(GraphContext context, string query, QueryType queryType, Func<TSource, T>? mapper)
{
    const string c_DataPathPropertyName = "data";
    const string c_ErrorPathPropertyName = "errors";
    const string c_ResultPropertyName = "result";

    readonly JsonSerializer m_Serializer = JsonSerializer.Create(context.JsonSerializerOptions);

    /// <summary>A list's elements are read, and entities among them brought up to date, when the sequence is walked.</summary>
    public async Task<(T? Item, IEnumerable<T>? Enumerable)> Execute()
    {
        string answer = await context.PostAsync(query);
        var root = Parse(answer);
        if (root.TryGetValue(c_ErrorPathPropertyName, out var errors))
            throw new GraphQueryExecutionException(errors.ToObject<List<GraphQueryError>>(m_Serializer), Secrets.Hide(query));
        if (root[c_DataPathPropertyName] is not JObject data || !data.TryGetValue(c_ResultPropertyName, out var result))
            throw new GraphQueryExecutionException(Secrets.Hide(query), Secrets.HideAnswer(query, answer));
        return queryType == QueryType.Item ? (JsonElementToItem(result), null) : (default, result.Children().Select(e => JsonElementToItem(e)!));
    }

    /// <summary>Dates stay text until a member asks for one.</summary>
    static JObject Parse(string answer)
    {
        using var reader = new JsonTextReader(new StringReader(answer)) { DateParseHandling = DateParseHandling.None };
        return JObject.Load(reader);
    }

    T? JsonElementToItem(JToken element) =>
        mapper == null ? element.ToObject<T>(m_Serializer) : mapper(element.ToObject<TSource>(m_Serializer)!);
}
