using PawBrawl.Backend.Requests;

namespace Tarvo.Data.PawBrawl;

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
