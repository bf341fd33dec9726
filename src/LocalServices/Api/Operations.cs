using GraphQL;
using GraphQL.Resolvers;
using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Hosted;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Api;

/// <summary>
/// The code behind the fields of a schema, by their names. Each kind of operation checks its caller and opens its transaction
/// here, so that no operation can forget to.
/// </summary>
sealed class Operations(Store store, TimeProvider clock, string? toolsKey)
{
    readonly Dictionary<string, IFieldResolver> m_Resolvers = [];

    /// <summary>For anybody. Touches the database, if at all, in transactions of its own.</summary>
    public void Open(string name, Func<Input, ValueTask<object?>> answer) =>
        m_Resolvers.Add(name, new FuncFieldResolver<object?>(context => answer(ArgumentsOf(context))));

    /// <summary>For a signed-in player; changes nothing.</summary>
    public void Ask(string name, Func<PlayerCall, object?> answer) =>
        Add(name, arguments => store.Read(data => answer(Check(data, arguments))));

    /// <summary>For a signed-in player; all changes are stored together or not at all.</summary>
    public void Change(string name, Func<PlayerCall, object?> answer) =>
        Add(name, arguments => store.Write(data => answer(Check(data, arguments))));

    /// <summary>For match servers, with the token they were started with.</summary>
    public void FromMatchServer(string name, Func<Call, string, object?> answer) => Add(name, arguments => store.Write(data =>
        answer(new Call(data, arguments, clock.GetUtcNow()), MatchServers.Check(data, EntityToken(arguments)) ?? CheckTools(arguments))));

    /// <summary>For the operators' own tools, with the key from the settings.</summary>
    public void FromTools(string name, Func<Call, object?> answer) => Add(name, arguments =>
    {
        CheckTools(arguments);
        return store.Write(data => answer(new Call(data, arguments, clock.GetUtcNow())));
    });

    public IFieldResolver? Find(string name) => m_Resolvers.GetValueOrDefault(name);

    void Add(string name, Func<Input, object?> answer) =>
        m_Resolvers.Add(name, new FuncFieldResolver<object?>(context => answer(ArgumentsOf(context))));

    PlayerCall Check(Database data, Input arguments) =>
        new(data, arguments, clock.GetUtcNow(), Sessions.Require(data, arguments.Record("auth")));

    string CheckTools(Input arguments) =>
        !string.IsNullOrEmpty(toolsKey) && Secrets.Digest(toolsKey) == Secrets.Digest(EntityToken(arguments)) ? "tools" : throw ApiError.NotSignedIn();

    static string EntityToken(Input arguments) => arguments.Record("auth").Text("entityToken");

    static Input ArgumentsOf(IResolveFieldContext context) =>
        new(context.Arguments?.ToDictionary(argument => argument.Key, argument => argument.Value.Value));
}
