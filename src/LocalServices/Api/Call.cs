using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Api;

/// <summary>One call of an operation, inside its transaction.</summary>
class Call(Database data, Input arguments, DateTimeOffset now)
{
    public Database Data { get; } = data;
    public Input Arguments { get; } = arguments;
    public DateTimeOffset Now { get; } = now;
}

/// <summary>A call whose session has been checked.</summary>
sealed class PlayerCall(Database data, Input arguments, DateTimeOffset now, Session session) : Call(data, arguments, now)
{
    public Session Session { get; } = session;

    /// <summary>The id of the player who asks.</summary>
    public string Player { get; } = session.Player ?? throw ApiError.NotSignedIn();
}
