/*
 * Rates buddies and ultimates for each situation and picks those of a bot's items that are good
 * enough for one. A search goes through the items it is given, finds each one's row in a table
 * shared by all callers, and compares the column that belongs to the situation with a threshold.
 * The table is filled on first use, since the public lookups call Init themselves. The checks at
 * the end read the content files instead and do not touch that table.
 */
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Services;

namespace PawBrawl.Data.Sheets.Match;

/// <summary>How good each buddy and each ultimate is in the situations in which a bot calls for help.</summary>
public sealed class BotSituationRSD : BaseRSD, ISheet, ISheetRules
{
    /// <summary>
    /// Null means that Init has not run. The Table property creates the object too, so code that
    /// uses Table before Init would make Init return early, without Table.Init being called.
    /// </summary>
    static SheetTable<FriendlyID, BotSituationRSD>? s_Table;

    static string ISheet.Sheet => "BotSituation";

    /// <summary>Either this or <see cref="Ultimates"/>.</summary>
    [Key, CatalogItem(EItemContentType.Buddy)] public string Buddy { get; set; } = "";
    [Key, CatalogItem(EItemContentType.Ultimate)] public string Ultimates { get; set; } = "";

    [Within(0, 10)] public int Attack { get; set; }
    [Within(0, 10)] public int OpponentAroundCrystal { get; set; }
    [Within(0, 10)] public int Health { get; set; }
    [Within(0, 10)] public int Hide { get; set; }
    [Within(0, 10)] public int MoveInWater { get; set; }
    [Within(0, 10)] public int PickUpCrystals { get; set; }
    [Within(0, 10)] public int RefillBuddies { get; set; }

    /// <summary>The scale of the bots' thresholds: what an easy bot asks of a buddy.</summary>
    public static int GreatestUtilityIndex { get; private set; } = 3;

    static SheetTable<FriendlyID, BotSituationRSD> Table => s_Table ??= new(KeyOf, static key => "BotSituationRSD error, please check RSD Excell file on key: " + key)
    {
        Arrange = static rows => rows.TakeWhile(IsAllowed),
    };

    /// <summary>
    /// Does its work once. The catalog should be there by the first call, because the greatest
    /// rating is not worked out again.
    /// </summary>
    public static void Init()
    {
        if (s_Table != null) return;
        Table.Init();
        // Only the Health ratings of buddies count, and 3 is the floor: ratings of 2, 7 and 5 give
        // 7, while 1 and 2 leave 3. Table.Get is asked directly, so a buddy without a row logs
        // nothing here.
        foreach (var buddy in CatalogItemManager.Current?.GetItemsByType(EItemContentType.Buddy) ?? [])
            if (Table.Get(buddy.FriendlyID) is { } row) GreatestUtilityIndex = Math.Max(GreatestUtilityIndex, row.Health);
    }

    /// <summary>A copy of an item's row. None, with a line in the log, when it has no row.</summary>
    public static BotSituationRSD? GetConf(FriendlyID item)
    {
        Init();
        // The table's row is shared, so the caller gets its own object to change.
        return GetRow(item) is { } row ? Helpers.Copy<BotSituationRSD>(row) : null;
    }

    /// <summary>Those that are rated above the threshold.</summary>
    /// <param name="found">Filled anew; a list of its own without it.</param>
    public static List<FriendlyID> GetBuddiesForSituation(EBotParallelAction situation, int threshold, ReadOnlySpan<FriendlyID?> buddies, List<FriendlyID>? found = null)
    {
        Init();
        found ??= [];
        // A list passed in loses what it held and is also the one returned, so a caller who reuses
        // it must be done with the earlier result.
        found.Clear();
        // The rating must be greater, not equal: at threshold 3 a 3 is left out and a 4 is taken.
        // Empty slots are skipped silently. A missing row or an unknown situation gives null,
        // which is greater than no number, so that item drops out as well.
        foreach (var buddy in buddies)
            if (buddy != null && GetRow(buddy)?.RatingFor(situation) > threshold) found.Add(buddy);
        return found;
    }

    /// <summary>
    /// The search does not look at the kind of an item, so one ultimate goes in as a list of one.
    /// Null gives an empty result.
    /// </summary>
    public static List<FriendlyID> GetUltimatesForSituation(EBotParallelAction situation, int threshold, FriendlyID? ultimate, List<FriendlyID>? found = null) =>
        GetBuddiesForSituation(situation, threshold, [ultimate], found);

    static BotSituationRSD? GetRow(FriendlyID item)
    {
        var row = Table.Get(item);
        if (row == null) TQLog.Error($"Item {item} not found in BotSituation RSD. Did you forget to update BotSituation RSD ? ");
        return row;
    }

    /// <summary>
    /// Null, not 0, for a situation without a column, since 0 is a rating that a row may have. A
    /// new situation needs a column and a case here.
    /// </summary>
    int? RatingFor(EBotParallelAction situation)
    {
        int? rating = situation switch
        {
            EBotParallelAction.Attack => Attack,
            EBotParallelAction.OpponentAroundCrystal => OpponentAroundCrystal,
            EBotParallelAction.Health => Health,
            EBotParallelAction.Hide => Hide,
            EBotParallelAction.WaterMove => MoveInWater,
            EBotParallelAction.PickUpCrystals => PickUpCrystals,
            EBotParallelAction.RefillBuddies => RefillBuddies,
            _ => null,
        };
        if (rating == null) TQLog.Error("Conf of Buddy or Ultimate are unknown. Did you add another key in rsd without adding in BotSituationRSD and EBotParallelAction ?");
        return rating;
    }

    static FriendlyID? KeyOf(BotSituationRSD row)
    {
        // One table holds both kinds, keyed by whichever name is filled in.
        if (row.Buddy.Length > 0 || row.Ultimates.Length > 0) return FriendlyID.Get(row.Buddy.Length > 0 ? row.Buddy : row.Ultimates);
        TQLog.Error("BotSituationRSD error, both buddy and ultimate keys are null.");
        return null;
    }

    /// <summary>A row with both keys ends the sheet.</summary>
    static bool IsAllowed(BotSituationRSD row)
    {
        // Table takes rows only while this is true: if the fourth of ten has both keys, the first
        // three remain.
        if (row.Buddy.Length == 0 || row.Ultimates.Length == 0) return true;
        TQLog.Error($"Error! a line in the rsd has a key for the Buddy field and the Ultimate field. This case is prohibited. buddy: {row.Buddy}, ultimate: {row.Ultimates}");
        return false;
    }

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content)
    {
        // Compares two yes-or-no answers, so it is true when both names are filled in and when
        // both are empty.
        foreach (var row in content.Rows<BotSituationRSD>())
            if (row.Buddy.Length > 0 == row.Ultimates.Length > 0) yield return new($"a row names a buddy or an ultimate, not both and not none: '{row.Buddy}', '{row.Ultimates}'", row);
        // Both name columns are keys and empty cells add none, so this one set answers for buddies
        // and ultimates alike.
        var situations = content.KeysOf(typeof(BotSituationRSD));
        foreach (var item in content.Items.Values)
            if (item.ContentType is EItemContentType.Buddy or EItemContentType.Ultimate && !situations.Contains(item.FriendlyId)) yield return $"a row for {item.FriendlyId} is missing, which is in the catalog";
    }
}
