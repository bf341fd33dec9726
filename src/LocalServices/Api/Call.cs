using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Api;

/// <summary>One call of an operation, inside its transaction.</summary>
/// <param name="address">The network address that the request came from.</param>
class Call(Database data, Input arguments, DateTimeOffset now, string address)
{
    public Database Data { get; } = data;
    public Input Arguments { get; } = arguments;
    public DateTimeOffset Now { get; } = now;
    public string Address { get; } = address;
}

/// <summary>A call whose session has been checked.</summary>
sealed class PlayerCall(Database data, Input arguments, DateTimeOffset now, string address, Session session) : Call(data, arguments, now, address)
{
    public Session Session { get; } = session;

    /// <summary>The id of the player who asks.</summary>
    public string Player { get; } = session.Player ?? throw ApiError.NotSignedIn();
}
