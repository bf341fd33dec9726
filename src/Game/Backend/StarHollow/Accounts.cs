/*
 * Holds the account records and inputs of the land map's schema, its paging data and the interface
 * of things with an id. Nullable members stay null when an answer leaves them out, so null can
 * also mean that the query did not ask.
 */
using PawBrawl.Backend.Requests;

namespace Tarvo.Data.StarHollow;

public sealed class UserAuthInputData
{
    public ID SessionTicket { get; set; }
    public ID DeviceId { get; set; }
}

public sealed class BindPlayerInputData
{
    public string? Email { get; set; }
    public string? Password { get; set; }
}

public sealed class TarvoUserInfoData : Entity
{
    public TarvoUserInfoData() { }

    public TarvoUserInfoData(ID id) : base(id) { }

    public string? Email { get; set; }
    public string? AccessToken { get; set; }
}

public sealed class PageInfoData
{
    public bool? HasPreviousPage { get; set; }
    public bool? HasNextPage { get; set; }
    public string? StartCursor { get; set; }
    public string? EndCursor { get; set; }
}

public interface IEntity
{
    ID Id { get; }
}

/// <summary>For members of records that take arguments. This schema has none.</summary>
public static class QueryExtensions;
