using System.Runtime.CompilerServices;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;
using PawBrawl.Backend.Requests;

namespace PawBrawl.Backend.Client;

/// <summary>The types that an operation's arguments have on the wire, in order.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class ArgumentTypesAttribute(params string[] types) : Attribute
{
    public string[] Types { get; } = types;
}

/// <summary>
/// One side of a backend's schema, queries or mutations: each public method is an operation that makes a query object.
/// Posts what those ask for.
/// </summary>
public abstract class GraphContext : IDisposable
{
    /// <summary>One for all: it remembers what it found out about each class, which takes milliseconds.</summary>
    static readonly CollectionClearingContractResolver s_Contracts = new() { NamingStrategy = new CamelCaseNamingStrategy { ProcessDictionaryKeys = false } };

    readonly string m_BaseURL;
    readonly QueriesArgs m_QueriesArgs;

    protected GraphContext(string baseUrl, Dictionary<string, string>? headers)
    {
        JsonSerializerOptions = CreateJsonSerializerSettings();
        if (string.IsNullOrEmpty(baseUrl)) throw new ArgumentException("baseUrl cannot be empty");
        m_BaseURL = baseUrl;
        Headers = headers ?? [];
        m_QueriesArgs = JsonConvert.DeserializeObject<QueriesArgs>(QueriesArgsJson)!;
    }

    /// <summary>Hears every request and answer, secrets masked.</summary>
    public Action<string>? OnLog { get; set; }

    /// <summary>Sent with every request from now on.</summary>
    public Dictionary<string, string> Headers { get; set; }

    public JsonSerializerSettings JsonSerializerOptions { get; set; }

    public virtual void Dispose() { }

    /// <summary>Operation names, each with its arguments' names and types.</summary>
    protected abstract string QueriesArgsJson { get; }

    /// <summary>"query" or "mutation".</summary>
    public abstract string QueryKeyword { get; }

    /// <summary>
    /// Members in camel case, enums by name. Default values neither go out nor overwrite anything that is read into:
    /// no text, list or record for null, no false or 0 unless the member is optional.
    /// </summary>
    public static JsonSerializerSettings CreateJsonSerializerSettings() => new()
    {
        ContractResolver = s_Contracts,
        Converters = [new StringEnumConverter(), new TimeSpanConverter()],
        DefaultValueHandling = DefaultValueHandling.Ignore,
        DateParseHandling = DateParseHandling.None,
    };

    /// <summary>The argument's type on the wire; empty for unknown names.</summary>
    public string GetArgsDefinition(string queryName, string argName) =>
        m_QueriesArgs.GetValueOrDefault(queryName)?.GetValueOrDefault(argName) ?? "";

    /// <summary>Sends a request's body and gives the answer's text, whatever it says.</summary>
    public async Task<string> PostAsync(string query)
    {
        string me = GetType().FullName!;
        OnLog?.Invoke($"{me} - Send Query: {Secrets.Hide(query)}");
        string answer;
        try
        {
            answer = await JsonWeb.Post(new Uri(m_BaseURL), query, Headers);
        }
        catch (WebRequestException e)
        {
            OnLog?.Invoke($"{me} - Receive Error: {e.Error}");
            throw;
        }
        OnLog?.Invoke($"{me} - Receive Result: {Secrets.HideAnswer(query, answer)}");
        return answer;
    }

    /// <summary>A query of the calling operation for one value; its wire name is the operation's, small first letter.</summary>
    protected GraphItemQuery<T> BuildItemQuery<T>(object?[] parameterValues, [CallerMemberName] string queryName = "") =>
        new GraphItemQuery<T, T>(this, ExtensionsUtils.ToCamelCase(queryName)) { Arguments = BuildArgumentDictionnary(parameterValues, queryName) };

    /// <summary>The same for an answer that is a list.</summary>
    protected GraphCollectionQuery<T> BuildCollectionQuery<T>(object?[] parameterValues, [CallerMemberName] string queryName = "") =>
        new GraphCollectionQuery<T, T>(this, ExtensionsUtils.ToCamelCase(queryName)) { Arguments = BuildArgumentDictionnary(parameterValues, queryName) };

    /// <summary>The argument table of a context's class, from its operations.</summary>
    protected static string TableOf(Type context)
    {
        var table = new Dictionary<string, Dictionary<string, string>>();
        foreach (var method in context.GetMethods().Where(m => m.IsDefined(typeof(ArgumentTypesAttribute), false)).OrderBy(m => m.MetadataToken))
        {
            var types = ((ArgumentTypesAttribute)method.GetCustomAttributes(typeof(ArgumentTypesAttribute), false)[0]).Types;
            table.Add(ExtensionsUtils.ToCamelCase(method.Name), method.GetParameters().Zip(types).ToDictionary(a => a.First.Name!, a => a.Second));
        }
        return JsonConvert.SerializeObject(table);
    }

    Dictionary<string, object?> BuildArgumentDictionnary(object?[] parameterValues, string queryName)
    {
        var operation = GetType().GetMethods().Single(m => m.Name.Equals(queryName, StringComparison.OrdinalIgnoreCase));
        return operation.GetParameters().Zip(parameterValues).ToDictionary(a => a.First.Name!, a => a.Second);
    }
}

public sealed class QueriesArgs : Dictionary<string, QueryArgs>;

public sealed class QueryArgs : Dictionary<string, string>;
