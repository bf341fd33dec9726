/*
 * Answers a second game's calls about lands and buddies. LandOf and Find work out a land or an
 * untouched buddy from a hash of its id, so the same id gives the same answer without a stored
 * row. AddTo registers the calls; those that change a buddy go through Care, which finds it, lets
 * the given function alter or refuse it, stores it and reads it again. BindPlayer has no signed-in
 * player to start from, so it reads and writes through the store itself.
 */
using System.Globalization;
using PawBrawl.LocalServices.Accounts;
using PawBrawl.LocalServices.Api;
using PawBrawl.LocalServices.Storage;

namespace PawBrawl.LocalServices.World;

sealed record Land(string Id, bool Available, string Biome, string Rarity, int[] Features, TraitRating[] TraitRatings)
{
    public string? Owner => null;
    public IEnumerable<object> Props => [];
    public IEnumerable<object> MegaProps => [];
    public IEnumerable<object> Buildings => [];
}

sealed record TraitRating(string Trait, int Rating);
sealed record RoamingBuddy(string Id, string? Owner, string Species, string EvolutionLevel, int GrowthPoints, int Energy, double Fullness);
/// <summary>
/// The stored part of a buddy. As a class it can be null, by which Find knows that there is no row.
/// </summary>
sealed record BuddyState(string? Owner, int Growth, int Energy, double Fullness);
sealed record BuddyPage(int TotalCount, IReadOnlyList<BuddyEdge> Edges, PageInfo PageInfo);
sealed record BuddyEdge(RoamingBuddy Node, string Cursor);
sealed record PageInfo(bool HasPreviousPage, bool HasNextPage, string? StartCursor, string? EndCursor);
sealed record StarHollowAccount(string Id, string Email, string AccessToken);

/// <summary>The sister game's world. A land is what its cell's index makes it; only what players did with buddies is stored.</summary>
sealed class StarHollowOperations(Store store, TimeProvider clock, Turns turns, PasswordGuard passwords)
{
    const int c_MaxLands = 200;
    const int c_PageSize = 50;
    /// <summary>
    /// Buddies are numbered from 0 in their ids. Care accepts just "0" or "1" and takes one last
    /// digit, so another count here needs a change there.
    /// </summary>
    const int c_BuddiesPerLand = 2;
    const int c_GrowthPerAge = 100;
    const int c_Energy = 5;

    /// <summary>Of one player, and of one who has never fought a match: programs can make thousands of those.</summary>
    const int c_MostBuddies = 1000, c_MostOfNew = 100;

    /// <summary>Meadows between ponds, a coast, mountains, dunes, and the far north.</summary>
    static readonly string[][] s_Regions =
    [
        ["GRASSLAND", "GRASSLAND", "WATER", "GRASSLAND", "SANDY"], ["WATER", "SANDY", "GRASSLAND", "WATER"], ["ROCKY", "GRASSLAND", "SNOWY", "ROCKY"],
        ["SANDY", "GRASSLAND", "SANDY", "WATER", "ROCKY"], ["SNOWY", "ROCKY", "WATER", "SNOWY", "GRASSLAND"],
    ];

    /// <summary>
    /// Repetition is the weight: of ten places six are common, two rare, one epic and one mythical.
    /// </summary>
    static readonly string[] s_Rarities = ["COMMON", "COMMON", "COMMON", "COMMON", "COMMON", "COMMON", "RARE", "RARE", "EPIC", "MYTHICAL"];
    static readonly string[] s_Traits = ["LIVELY", "COMFY", "COOL", "SCENTED", "COLORFUL", "MINERAL", "TALL", "BREEZY", "HOLLOW"];
    static readonly string[] s_Species = ["REDURUZA", "VIVERUZ", "VUZIZO", "RIDAZOV", "RIDEV", "FLUFFKIN", "RAVOZU", "VEROVO"];
    static readonly string[] s_Ages = ["BABY", "CHILD", "TEEN", "YOUTH", "ADULT"];

    public void AddTo(Operations api)
    {
        api.Ask("getLands", call => call.Arguments.Texts("ids") is { Count: <= c_MaxLands } ids
            ? ids.Select(LandOf).ToList()
            : throw ApiError.Invalid($"Ask for at most {c_MaxLands} lands at once."));
        // Buddies that have an owner no longer roam, so the list may be shorter or empty.
        api.Ask("getBuddiesRoamingOnLand", call => Enumerable.Range(0, c_BuddiesPerLand)
            .Select(number => Find(call.Data, $"{LandOf(call.Arguments.Text("h3Index")).Id}-{number}")).Where(buddy => buddy.Owner == null).ToList());
        api.Ask("getMyBuddies", MyBuddies);
        api.Change("captureBuddy", call => Care(call, buddy => buddy.Owner is null || buddy.Owner == call.Player
            ? buddy with { Owner = HasRoom(call) ? call.Player : throw ApiError.Invalid("Nobody can look after so many buddies.") }
            : throw ApiError.Invalid("This buddy lives with somebody else.")));
        // A meal adds a quarter of fullness, up to 1, and restores all energy: 0.5 becomes 0.75.
        api.Change("feedBuddy", call => Care(call, buddy => Own(buddy, call) with { Fullness = Math.Min(1, buddy.Fullness + 0.25), Energy = c_Energy }));
        // Five trainings use up a full energy of 5 and bring 50 growth, half an age; then the
        // buddy must be fed.
        api.Change("trainBuddy", call => Care(call, buddy => Own(buddy, call).Energy > 0
            ? buddy with { Energy = buddy.Energy - 1, GrowthPoints = buddy.GrowthPoints + 10 }
            : throw ApiError.Invalid("This buddy is too tired.")));
        // Takes its turn inside BindPlayer, by turns.Change, once the password has been checked.
        api.Open("bindPlayer", async (arguments, address) => await BindPlayer(arguments, address), ETurn.Elsewhere);
    }

    static Land LandOf(string id)
    {
        // Only the one way to write it: else a land, and each buddy on it, could be had many times.
        if (!ulong.TryParse(id, NumberStyles.HexNumber, CultureInfo.InvariantCulture, out var cell) || cell.ToString("x", CultureInfo.InvariantCulture) != id) throw ApiError.Invalid("A land's id is the index of its cell.");
        // Neighbours mostly share the next larger cell, and with it the biome; the one around that says which there are.
        var own = Habit.Of(id);
        var region = s_Regions[Around(2) % s_Regions.Length];
        // One land in three goes by its own number, the others by the cell around them. Dividing
        // by 3 first matters: a multiple of 3 would reach only some places in a region whose
        // length has that factor.
        var biome = region[(own % 3 == 0 ? own / 3 : Around(1)) % region.Length];
        // Different divisors draw several traits from one number. With own = 100: rarity 14 % 10 =
        // 4, COMMON; feature 0; trait 1, COMFY; rating 1 + 9 % 5 = 5. Changing a divisor or a
        // list's length changes existing lands.
        return new Land(id, Available: true, biome, s_Rarities[own / 7 % s_Rarities.Length],
            [own % 20], [new TraitRating(s_Traits[own % s_Traits.Length], 1 + own / 11 % 5)]);

        // An H3 index keeps its resolution in bits 52 to 55 and then fifteen digits of 3 bits,
        // coarse to fine. Shifting the finer ones out leaves what neighbours share: resolution 9
        // and one size up drop 7 digits, 21 bits. Max stops at the base cell.
        int Around(int sizes) => Habit.Of((cell >> 3 * (15 - Math.Max(0, (int)(cell >> 52 & 15) - sizes))).ToString("x", CultureInfo.InvariantCulture));
    }

    /// <summary>
    /// Expects an id whose land has passed LandOf. Without a row the buddy is wild, with a growth
    /// of 0 to 299 from its hash, full energy and half fullness.
    /// </summary>
    static RoamingBuddy Find(Database data, string id)
    {
        var habit = Habit.Of(id);
        var buddy = data.First("SELECT owner, growth, energy, fullness FROM roaming_buddies WHERE id = ?1",
            row => new BuddyState(row.OptionalText(0), row.Int(1), row.Int(2), row.Real(3)), id) ?? new BuddyState(null, habit % 300, c_Energy, 0.5);
        // Growth 250 is the third age, TEEN; from 400 on it stays ADULT.
        var age = s_Ages[Math.Min(buddy.Growth / c_GrowthPerAge, s_Ages.Length - 1)];
        return new RoamingBuddy(id, buddy.Owner, s_Species[habit % s_Species.Length], age, buddy.Growth, buddy.Energy, buddy.Fullness);
    }

    /// <summary>Forwards with "first" and "after", backwards with "last" and "before"; a cursor is a buddy's id.</summary>
    static object MyBuddies(PlayerCall call)
    {
        // The order must agree with CompareOrdinal below, or pages would skip or repeat buddies.
        var all = call.Data.List("SELECT id FROM roaming_buddies WHERE owner = ?1 ORDER BY id", row => row.Text(0), call.Player);
        var (after, before) = (call.Arguments.OptionalText("after"), call.Arguments.OptionalText("before"));
        // Both cursors are exclusive, and one whose buddy is no longer in the list still marks its
        // place.
        var range = all.Where(id => (after == null || string.CompareOrdinal(id, after) > 0) && (before == null || string.CompareOrdinal(id, before) < 0)).ToList();
        // A positive "last" wins over "first". With neither, the page holds the first 50, and
        // larger wishes are cut to 50.
        var page = call.Arguments.Int("last") is > 0 and var last
            ? range.TakeLast(Math.Min(last, c_PageSize)).ToList()
            : [.. range.Take(call.Arguments.Int("first") is > 0 and var first ? Math.Min(first, c_PageSize) : c_PageSize)];
        // The page is measured against all the player's buddies, not the range between the
        // cursors. An empty page says false twice and has no cursors.
        return new BuddyPage(all.Count, [.. page.Select(id => new BuddyEdge(Find(call.Data, id), id))], new PageInfo(
            page.Count > 0 && page[0] != all[0], page.Count > 0 && page[^1] != all[^1], page.FirstOrDefault(), page.LastOrDefault()));
    }

    /// <summary>
    /// Asked before one is added: a player without battles who has 99 may take the hundredth, but
    /// no more.
    /// </summary>
    static bool HasRoom(PlayerCall call) => call.Data.Count("SELECT COUNT(*) FROM roaming_buddies WHERE owner = ?1", call.Player)
        < (call.Data.Any("SELECT 1 FROM players WHERE id = ?1 AND battles > 0", call.Player) ? c_MostBuddies : c_MostOfNew);

    static RoamingBuddy Own(RoamingBuddy buddy, PlayerCall call) =>
        buddy.Owner == call.Player ? buddy : throw ApiError.Invalid("This buddy does not live with you.");

    /// <summary>
    /// When the change throws, nothing has been written yet.
    /// </summary>
    static object Care(PlayerCall call, Func<RoamingBuddy, RoamingBuddy> change)
    {
        var id = call.Arguments.Text("id");
        // Exactly one hyphen with 0 or 1 behind it; LandOf then checks the land, so the id that is
        // stored has one spelling.
        if (id.Split('-') is not [var land, "0" or "1"]) throw ApiError.NotFound("There is no such buddy.");
        var buddy = change(Find(call.Data, $"{LandOf(land).Id}-{id[^1]}"));
        call.Data.Run("""
            INSERT INTO roaming_buddies (id, owner, growth, energy, fullness) VALUES (?1, ?2, ?3, ?4, ?5)
            ON CONFLICT DO UPDATE SET owner = ?2, growth = ?3, energy = ?4, fullness = ?5
            """, buddy.Id, buddy.Owner, buddy.GrowthPoints, buddy.Energy, buddy.Fullness);
        // Read again because the age is worked out in Find: training from 95 to 105 growth makes a
        // BABY a CHILD, which the changed record does not show.
        return Find(call.Data, buddy.Id);
    }

    /// <summary>Signs in to an account of the maker; the access token is a ticket that this device can refresh into a session.</summary>
    async Task<object> BindPlayer(Input arguments, string address)
    {
        var (input, auth) = (arguments.Record("input"), arguments.Record("auth"));
        // The session and account are read first, so that no transaction is open while the
        // password is checked.
        var (account, email, hash, who) = store.Read(data =>
        {
            Sessions.Require(data, auth, clock.GetUtcNow());
            var (id, email, hash) = data.First("SELECT id, email, password FROM accounts WHERE email = ?1", row => (row.Text(0), row.Text(1), row.Text(2)), input.Text("email"));
            return (id, email, hash, Guesser.Of(data, id, auth.Text("deviceId"), address));
        });
        await passwords.Check(input.Text("email"), input.Text("password"), hash, who);
        return await turns.Change(address, () => store.WriteInTurn(data =>
        {
            // The password may have changed since the read above, so the hash is compared again
            // within the transaction that starts the session.
            PasswordGuard.CheckIsSame(data, account, hash);
            // An account that is not verified, or has no player, gives null here, and the session
            // starts without a player.
            var player = data.First("SELECT player FROM accounts WHERE id = ?1 AND verified = 1", row => row.OptionalText(0), account);
            return new StarHollowAccount(account, email, Sessions.Start(data, player, account, auth.Text("deviceId"), clock.GetUtcNow(), glimpse: true).Ticket);
        }));
    }
}
