/*
 * Answers GraphQL requests over HTTP for one schema, whose fields the constructor ties to
 * operations of the same name; if either side lacks its partner, construction fails. Answer has
 * the first Execute read and parse the body and find the caller, then the second one runs the
 * query, where Resolver hands each top-level field to its operation. Parsing and running each take
 * a place of their own, and Resolver gives the latter back before the operation starts. Texts that
 * ran without an error are kept with their parsed documents in m_KnownQueries, which all requests
 * share, so that a repeated text is neither parsed nor validated again.
 */
using System.Collections.Concurrent;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.RegularExpressions;
using GraphQL;
using GraphQL.Conversion;
using GraphQL.Resolvers;
using GraphQL.SystemTextJson;
using GraphQL.Transport;
using GraphQL.Types;
using GraphQL.Validation;
using GraphQLParser.AST;
using PawBrawl.LocalServices.Content;

namespace PawBrawl.LocalServices.Api;

/// <summary>Answers requests to one schema. Whatever is wrong with a request, its answer is a GraphQL error with HTTP status 200.</summary>
sealed partial class GraphApi
{
    /// <summary>
    /// Longer queries are answered as well, but are parsed and validated each time.
    /// </summary>
    const int c_MaxKnownQueries = 300, c_LongestKnownQuery = 5000;
    /// <summary>
    /// Keys in the user context, by which Execute passes the caller's address and the place it
    /// holds on to Resolver.
    /// </summary>
    const string c_Address = "address", c_Place = "place";

    /// <summary>A query can have thousands, of which the first ones say enough; and so do the first letters of one.</summary>
    const int c_MostErrors = 10, c_LongestError = 500;

    /// <summary>In memory, when a query has been understood.</summary>
    const int c_BytesOfSign = 20;

    /// <summary>No game or match server sends nearly as much.</summary>
    const int c_MostBytes = 64 * 1024;

    readonly Visitors m_Visitors;
    readonly Faults m_Faults;
    readonly Schema m_Schema;
    readonly GraphQLSerializer m_Serializer;
    readonly DocumentExecuter m_Executer = new(new QueryLimits(), new DocumentValidator());
    readonly ConcurrentDictionary<string, GraphQLDocument> m_KnownQueries = [];

    /// <param name="name">The schema's file, without ending.</param>
    public GraphApi(string name, Operations operations, Visitors visitors, ServiceTexts texts, Faults faults)
    {
        (m_Visitors, m_Faults) = (visitors, faults);
        // The relaxed encoder writes é or & as they are, not as escapes of six characters. The
        // answers are shorter, but must not be put into HTML as they stand.
        m_Serializer = new(options => options.Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping, new ApiErrorTexts(texts));
        Definition = ReadDefinition(name);
        m_Schema = Schema.For(Definition);
        // The library's default would turn names into camel case. This one leaves them as the
        // schema spells them, and has to be set before Initialize applies it.
        m_Schema.NameConverter = DefaultNameConverter.Instance;
        m_Schema.RegisterTypes(new MomentGraphType(), new JsonGraphType());
        foreach (var field in m_Schema.Query.Fields.Concat(m_Schema.Mutation!.Fields))
            field.Resolver = Resolver(operations.Find(field.Name) ?? throw new InvalidOperationException($"{name}.graphql: nothing answers '{field.Name}'."));
        // The other direction: an operation without a field would otherwise go unnoticed, as no
        // query could name it.
        if (operations.Names.Except(m_Schema.Query.Fields.Concat(m_Schema.Mutation.Fields).Select(field => field.Name)).FirstOrDefault() is { } hidden)
            throw new InvalidOperationException($"{name}.graphql: '{hidden}' is missing, so nobody can ask for it.");
        m_Schema.Initialize();
    }

    /// <summary>The schema as text.</summary>
    public string Definition { get; }

    public async Task Answer(HttpContext http)
    {
        var result = await Execute(http.Request);
        using var text = new MemoryStream();
        await m_Serializer.WriteAsync(text, result, http.RequestAborted);
        // GetBuffer gives the whole array behind the stream, which may be longer than what was
        // written, so it is cut to the stream's length.
        await m_Visitors.Send(http, text.GetBuffer().AsMemory(0, (int)text.Length));
    }

    async Task<ExecutionResult> Execute(HttpRequest http)
    {
        try
        {
            // Understand disposes of it as soon as it is parsed; the using is for requests that
            // fail before that.
            using var body = await RequestBody.Read(http, c_MostBytes, bytes => m_Visitors.Hold(http.HttpContext, bytes));
            using var place = await m_Visitors.Enter(http);
            var (query, request, weight) = await Understand(body);
            m_Visitors.Hold(http.HttpContext, 0);
            var variables = new Input(request.Variables);
            // Taken from the variables, as the query is not parsed yet: "auth" if it is a record,
            // otherwise "input". This caller only decides about turns and memory; the operation
            // gets "auth" from the field's arguments.
            var caller = m_Visitors.Find(http, variables.Record("auth") is { Fields: not null } auth ? auth : variables.Record("input"));
            place.Dispose();
            return await Execute(http, caller, query, request, weight);
        }
        catch (ApiError error)
        {
            await Visitors.Refuse(http.HttpContext, error);
            return Refuse(error);
        }
    }

    async ValueTask<(string Query, GraphQLRequest Request, int Weight)> Understand(RequestBody body)
    {
        try
        {
            // The query is itself a text in this JSON, so texts have no limit of their own here,
            // while the count of values and the length of numbers do. What is no JSON weighs 0 and
            // fails in the next step.
            int weight = Input.Weigh(body.Bytes, longestText: int.MaxValue) ?? 0;
            var request = await m_Serializer.ReadAsync<GraphQLRequest>(body.Open());
            body.Dispose();
            return request?.Query is { } query ? (query, request, weight) : throw ApiError.Invalid("The request has no query.");
        }
        catch (Exception e) when (e is JsonException or InvalidOperationException) // the latter for half a sign
        {
            throw ApiError.Invalid("The request is not a JSON object with a query.");
        }
    }

    async Task<ExecutionResult> Execute(HttpRequest http, Caller caller, string query, GraphQLRequest request, int weight)
    {
        bool isKnown = m_KnownQueries.TryGetValue(query, out var known);
        // For example, 1000 bytes with 10 JSON tokens weigh 10 * 80 + 1000 * 2 = 2800. A new query
        // of 800 characters adds 800 * 20 = 16000 for its document; a known one adds nothing.
        using var memory = m_Visitors.Turns.Admit(caller, weight + (isKnown ? 0 : query.Length * c_BytesOfSign));
        bool isAboutSchema = AboutSchema().IsMatch(query);
        // No operation answers this, so none takes a turn for it.
        if (isAboutSchema) await m_Visitors.Turns.Take(caller, Turns.c_Many, query.Length, ETurn.Look, http.HttpContext.RequestAborted, static () => default);
        // To understand a new text costs more than most answers.
        using var place = await m_Visitors.Turns.Enter(caller, isQuick: isKnown && !isAboutSchema, http.HttpContext.RequestAborted);
        var result = await m_Executer.ExecuteAsync(options =>
        {
            options.Schema = m_Schema;
            options.Query = query;
            options.OperationName = request.OperationName;
            options.Variables = request.Variables;
            options.UserContext = new Dictionary<string, object?> { [c_Address] = RequestBody.AddressOf(http), [c_Place] = place };
            options.CancellationToken = http.HttpContext.RequestAborted;
            // An ApiError from an operation does not come here: it is an ExecutionError, which the
            // library puts into the result by itself. So the log gets only unexpected exceptions.
            options.UnhandledExceptionDelegate = context =>
            {
                if (context.OriginalException is OperationCanceledException) return Task.CompletedTask; // he has gone
                m_Faults.Tell(context.FieldContext?.FieldDefinition.Name ?? "request", () => Secrets.Blank($"{context.OriginalException}", query, request.Variables));
                return Task.CompletedTask;
            };
            if (!isKnown) return;
            options.Document = known;
            // Empty, not null, which would mean the standard rules. They can be left out because a
            // text is only kept after it has passed them.
            options.ValidationRules = [];
        });

        if (result.Errors is { Count: > 0 }) result.Errors = BlankSecrets(result.Errors, request);
        else if (query.Length <= c_LongestKnownQuery)
        {
            // Those that are still asked come back at once.
            if (m_KnownQueries.Count >= c_MaxKnownQueries) m_KnownQueries.Clear();
            m_KnownQueries.TryAdd(query, result.Document!);
        }
        return result;
    }

    /// <summary>Who asks is an argument like the others here.</summary>
    static FuncFieldResolver<object?> Resolver(Answer answer) => new(context =>
    {
        // The text is understood; what it asks for takes turns by itself.
        (context.UserContext[c_Place] as IDisposable)?.Dispose();
        // Without arguments this is an Input without fields, which reads as empty. "auth" also
        // stays among the arguments that the operation gets.
        var arguments = new Input(context.Arguments?.ToDictionary(argument => argument.Key, argument => argument.Value.Value));
        return answer(arguments, arguments.Record("auth"), (string)context.UserContext[c_Address]!, context.CancellationToken);
    });

    /// <summary>Some validation texts quote the value they refuse.</summary>
    static ExecutionErrors BlankSecrets(ExecutionErrors errors, GraphQLRequest request)
    {
        var (safe, secrets) = (new ExecutionErrors(), Secrets.In(request.Query, request.Variables));
        foreach (var error in errors.Take(c_MostErrors))
        {
            // It may quote all that was sent, and each secret is looked for in it.
            var message = Secrets.Blank(error.Message.Length > c_LongestError ? error.Message[..c_LongestError] : error.Message, secrets);
            // A message that was neither cut nor blanked keeps its error object. Otherwise a new
            // one takes over only code and path, so that the old text does not travel along in an
            // inner exception.
            safe.Add(message == error.Message ? error : new ExecutionError(message) { Code = error.Code, Path = error.Path });
        }
        return safe;
    }

    /// <summary>
    /// The \b keeps __typename out, which ordinary queries may ask for: after "__type" follows
    /// another letter, so the word does not end there.
    /// </summary>
    [GeneratedRegex(@"__(schema|type)\b")]
    private static partial Regex AboutSchema();

    static ExecutionResult Refuse(ApiError error) => new() { Errors = [error] };

    static string ReadDefinition(string name)
    {
        // The schema is embedded in the assembly. For an unknown name the stream is null and
        // StreamReader throws, so the constructor fails.
        using var reader = new StreamReader(typeof(GraphApi).Assembly.GetManifestResourceStream($"{name}.graphql")!);
        return reader.ReadToEnd();
    }
}
