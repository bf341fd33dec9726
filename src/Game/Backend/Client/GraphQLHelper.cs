namespace PawBrawl.Backend.Client;

/// <summary>Splits long requests into pieces of the size that the backend takes.</summary>
public static class GraphQLHelper
{
    public const int c_MaxItemsPerQuery = 10;

    /// <summary>Asks page after page until the limit is covered or a page comes back short.</summary>
    /// <param name="queryAction">Asks for one page, given its limit and offset, and gives the number of entries that came.</param>
    public static async Task SubdivisePagination(int limit, int offset, Func<(int Limit, int Offset), Task<int>> queryAction)
    {
        int rest = limit;
        for (int i = 0; i <= limit / c_MaxItemsPerQuery; i++)
        {
            int size = Math.Min(rest, c_MaxItemsPerQuery);
            rest -= size;
            if (await queryAction((size, offset + i * c_MaxItemsPerQuery)) < size) return;
        }
    }

    /// <summary>Chunks of ten in order. The last one is empty when the count is a multiple of ten.</summary>
    public static List<List<T>> SubdiviseItems<T>(List<T> items) =>
        [.. Enumerable.Range(0, items.Count / c_MaxItemsPerQuery + 1).Select(i => items.Skip(i * c_MaxItemsPerQuery).Take(c_MaxItemsPerQuery).ToList())];
}
