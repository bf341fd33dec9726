using System.Reflection;
using GraphQLParser;
using GraphQLParser.AST;
using GraphQLParser.Visitors;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Requests;
using PawBrawl.LocalServices;

namespace PawBrawl.EndToEnd;

/// <summary>The game's records and operations against the services' schema: two readings of the same thing.</summary>
public sealed class BackendSchemaTests : IDisposable
{
    static readonly Dictionary<Type, string> s_Scalars = new()
    {
        [typeof(string)] = "String", [typeof(int)] = "Int", [typeof(float)] = "Float", [typeof(bool)] = "Boolean",
        [typeof(DateTimeOffset)] = "DateTime", [typeof(ID)] = "ID", [typeof(JSONObject)] = "JSON",
    };

    static readonly SDLPrinter s_Printer = new();

    readonly string m_Folder = Directory.CreateTempSubdirectory("services").FullName;
    readonly LocalServer m_Server;

    public BackendSchemaTests() => m_Server = LocalServer.Start(new LocalServerOptions { DataFolder = m_Folder });

    public void Dispose()
    {
        m_Server.Dispose();
        Directory.Delete(m_Folder, recursive: true);
    }

    [Theory]
    [InlineData("graphql", "Tarvo.Data.PawBrawl")]
    [InlineData("starhollow/graphql", "Tarvo.Data.StarHollow")]
    public async Task Game_and_services_mean_the_same_schema(string path, string space)
    {
        // Says what is wrong with a schema that they cannot answer.
        await m_Server.Ready;
        using var http = new HttpClient();
        var schema = Parser.Parse(await http.GetStringAsync(new Uri(m_Server.Address, path), TestContext.Current.CancellationToken));
        var (expected, actual) = (new List<string>(), new List<string>());
        foreach (var definition in schema.Definitions)
            switch (definition)
            {
                case GraphQLObjectTypeDefinition { Name.StringValue: "Query" or "Mutation" } type:
                    expected.AddRange(type.Fields!.Select(field => $"{type.Name.StringValue} {field.Name.StringValue}({Arguments(field)}): {Text(field.Type)}"));
                    actual.AddRange(Operations(Client(space, type.Name.StringValue + "Context")).Select(operation => $"{type.Name.StringValue} {operation}"));
                    break;
                case GraphQLObjectTypeDefinition type:
                    Compare(type.Name.StringValue, type.Fields!.Select(field => $"{field.Name.StringValue}: {Text(field.Type)}"));
                    break;
                case GraphQLInputObjectTypeDefinition type:
                    Compare(type.Name.StringValue, type.Fields!.Select(field => $"{field.Name.StringValue}: {Text(field.Type)}"));
                    break;
                case GraphQLEnumTypeDefinition type:
                    expected.Add($"{type.Name.StringValue} {string.Join(" ", type.Values!.Select(value => value.Name.StringValue))} COUNT");
                    actual.Add($"{type.Name.StringValue} {string.Join(" ", Enum.GetNames(Client(space, "E" + type.Name.StringValue)))}");
                    break;
            }
        Assert.Equal(expected, actual);

        void Compare(string name, IEnumerable<string> fields)
        {
            expected.Add($"{name} {string.Join(", ", fields)}");
            actual.Add($"{name} {string.Join(", ", RecordType.Of(Client(space, name + "Data")).Selectable.Select(member => $"{ExtensionsUtils.ToCamelCase(member.Name, true)}: {Text(member.PropertyType)}"))}");
        }
    }

    static Type Client(string space, string name) => typeof(GraphContext).Assembly.GetType($"{space}.{name}") ?? throw new KeyNotFoundException($"The game has no {space}.{name}.");

    static IEnumerable<string> Operations(Type context) => context.GetMethods().Where(method => method.IsDefined(typeof(ArgumentTypesAttribute))).OrderBy(method => method.MetadataToken).Select(method =>
    {
        var arguments = method.GetParameters().Zip(method.GetCustomAttribute<ArgumentTypesAttribute>()!.Types, (parameter, type) => $"{parameter.Name}: {type}");
        var answer = Text(method.ReturnType.GetGenericArguments()[0]);
        var isList = method.ReturnType.GetGenericTypeDefinition() == typeof(GraphCollectionQuery<>);
        return $"{ExtensionsUtils.ToCamelCase(method.Name)}({string.Join(", ", arguments)}): {(isList ? $"[{answer}]" : answer)}";
    });

    static string Arguments(GraphQLFieldDefinition field) =>
        string.Join(", ", field.Arguments?.Select(argument => $"{argument.Name.StringValue}: {s_Printer.Print(argument.Type)}") ?? []);

    /// <summary>Whether something may be missing is the caller's affair for answers, and open for input.</summary>
    static string Text(GraphQLType type) => s_Printer.Print(type).Replace("!", "");

    static string Text(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (s_Scalars.TryGetValue(type, out var scalar)) return scalar;
        if (type.IsGenericType) return $"[{Text(type.GetGenericArguments()[0])}]";
        return type.IsEnum ? type.Name[1..] : type.Name[..^"Data".Length];
    }
}
