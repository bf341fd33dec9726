/*
 * Answers two requests: a search of the whole catalog, which is the same for everyone who asks,
 * and the list of one player's inventory stacks. The catalog's entries are built for a day number
 * and held in m_Today until a search falls on another day; pages already written out are kept
 * beside them. Both answers come in pages, but their tokens differ: a search goes on from a
 * position in the day's list, an inventory from the last stack sent.
 */
using System.Collections.Concurrent;
using System.Text.Json.Nodes;
using PawBrawl.Backend.Hosted;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Content;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.Hosted;

/// <summary>The catalog, and what players own of it.</summary>
sealed class EconomyOperations(Catalog catalog, ServiceTexts texts, Shops shops, TimeProvider clock)
{
    const char c_Parting = '/';

    Today? m_Today;

    /// <summary>
    /// Entries and written pages stand together, so a new day drops the old pages along with the
    /// old entries.
    /// </summary>
    sealed record Today(int Day, IReadOnlyList<BackendCatalogItem> Entries, ConcurrentDictionary<int, WrittenAnswer> Pages);

    public void AddTo(Operations api)
    {
        api.AskCommon(nameof(SearchItems), arguments =>
        {
            var day = Shops.DayOf(clock.GetUtcNow());
            // The local keeps one request on one day's entries and pages, even when another
            // request replaces the field meanwhile.
            var today = m_Today is { } held && held.Day == day ? held : m_Today = new(day, CatalogEntries.Of(catalog, texts, shops, day), []);
            // The start is cut to the number of entries before it can become a key of Pages, so
            // made-up tokens cannot add endless pages.
            var range = RangeOf(arguments, today.Entries.Count);
            // Those that games ask for are kept; all that there could be would fill the memory.
            return range is (_, HostedProtocol.c_LongestPage) && range.From % HostedProtocol.c_LongestPage == 0 ? today.Pages.GetOrAdd(range.From, _ => HostedApi.WriteOnce(Page())) : HostedApi.WriteInTurn(Page());

            object Page() => PageOf(range, today.Entries);
        });
        api.AskAbout(nameof(GetInventoryItems), (call, player) => Stacks(call.Data, player, call.Arguments.Text("continuationToken") ?? "", CountOf(call.Arguments)));
    }

    /// <summary>A page goes on after the last stack of the one before, so that what is bought or used up meanwhile moves none into two pages or out of all.</summary>
    ItemPage<BackendInventoryItem> Stacks(Database data, string player, string after, int count)
    {
        // Cuts at the first parting sign: a stack id may contain the sign, an item id may not.
        var (item, stack) = after.IndexOf(c_Parting) is >= 0 and var at ? (after[..at], after[(at + 1)..]) : ("", "");
        // Asks for one row more than wanted; only its presence tells that another page follows.
        // With count 2 and three rows found, two are sent and the token names the second.
        var stacks = data.List(
            "SELECT item, stack, amount, properties FROM inventory WHERE player = ?1 AND (item, stack) > (?2, ?3) ORDER BY item, stack LIMIT ?4",
            row => new BackendInventoryItem
            {
                Id = row.Text(0), StackId = row.Text(1), Amount = row.Int(2), DisplayProperties = row.OptionalText(3) is { } properties ? JsonNode.Parse(properties)!.AsObject() : null, Type = catalog.TypeOf(row.Text(0)),
            }, player, item, stack, count + 1);
        return stacks.Count <= count ? new(stacks, null) : new([.. stacks.Take(count)], $"{stacks[count - 1].Id}{c_Parting}{stacks[count - 1].StackId}");
    }

    static int CountOf(Input arguments) => arguments.Int("count") is > 0 and <= HostedProtocol.c_LongestPage and var wanted ? wanted : HostedProtocol.c_LongestPage;

    /// <summary>
    /// A token that is no number starts at 0, and one past the end gives an empty page without a
    /// further token.
    /// </summary>
    static (int From, int Count) RangeOf(Input arguments, int total) =>
        (int.TryParse(arguments.Text("continuationToken"), out var next) ? Math.Clamp(next, 0, total) : 0, CountOf(arguments));

    static ItemPage<T> PageOf<T>((int From, int Count) range, IReadOnlyList<T> all)
    {
        // Of 120 entries, a page of 50 from 50 names 100 as the next start; the one from 100
        // reaches 150 and names none.
        var next = range.From + range.Count;
        return new ItemPage<T>([.. all.Skip(range.From).Take(range.Count)], next < all.Count ? next.ToString() : null);
    }
}
