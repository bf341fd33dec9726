using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Services;

namespace PawBrawl.Data.Sheets.Match;

/// <summary>How good each buddy and each ultimate is in the situations in which a bot calls for help.</summary>
public sealed class BotSituationRSD : BaseRSD, ISheet, ISheetRules
{
    static Dictionary<FriendlyID, BotSituationRSD>? s_BuddiesSituation;
    static Dictionary<FriendlyID, BotSituationRSD>? s_UltimatesSituation;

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

    public static void Init()
    {
        if (s_BuddiesSituation != null) return;
        FetchConf();
        InitMembers();
        RSD.RegisterOnPullSuccess(FetchConf, isRsdObject: true);
    }

    /// <summary>A copy of an item's row. None, with a line in the log, when it has no row.</summary>
    public static BotSituationRSD? GetConf(FriendlyID item)
    {
        Init();
        if (s_BuddiesSituation!.TryGetValue(item, out var row) || s_UltimatesSituation!.TryGetValue(item, out row)) return Helpers.Copy<BotSituationRSD>(row);
        TQLog.LogRed("Error", $"Item {item} not found in BotSituation RSD. Did you forget to update BotSituation RSD ? ");
        return null;
    }

    /// <summary>Those that are rated above the threshold.</summary>
    public static List<FriendlyID> GetBuddiesForSituation(EBotParallelAction situation, int threshold, IEnumerable<FriendlyID?> buddies) =>
        [.. buddies.OfType<FriendlyID>().Where(buddy => GetConf(buddy)?.RatingFor(situation) > threshold)];

    public static List<FriendlyID> GetUltimatesForSituation(EBotParallelAction situation, int threshold, FriendlyID? ultimate) =>
        GetBuddiesForSituation(situation, threshold, [ultimate]);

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
        if (rating == null) TQLog.LogRed("Error", "Conf of Buddy or Ultimate are unknown. Did you add another key in rsd without adding in BotSituationRSD and EBotParallelAction ?");
        return rating;
    }

    static void FetchConf()
    {
        s_BuddiesSituation = [];
        s_UltimatesSituation = [];
        foreach (var row in RSD.GetSheet<BotSituationRSD>("BotSituation"))
        {
            if (row.Buddy.Length > 0 && row.Ultimates.Length > 0)
            {
                TQLog.LogRed("Error", $"Error! a line in the rsd has a key for the Buddy field and the Ultimate field. This case is prohibited. buddy: {row.Buddy}, ultimate: {row.Ultimates}");
                return;
            }
            var (table, key) = row.Buddy.Length > 0 ? (s_BuddiesSituation, row.Buddy) : (s_UltimatesSituation, row.Ultimates);
            if (key.Length == 0) TQLog.LogRed("Error", "BotSituationRSD error, both buddy and ultimate keys are null.");
            else if (!table.TryAdd(FriendlyID.Get(key), row)) TQLog.LogRed("Error", "BotSituationRSD error, please check RSD Excell file on key: " + key);
        }
    }

    static void InitMembers()
    {
        foreach (var buddy in CatalogItemManager.Current?.GetItemsByType(EItemContentType.Buddy) ?? [])
            if (buddy.FriendlyID is { } id && s_BuddiesSituation!.TryGetValue(id, out var row)) GreatestUtilityIndex = Math.Max(GreatestUtilityIndex, row.Health);
    }

    static IEnumerable<SheetFault> ISheetRules.Faults(GameContent content)
    {
        foreach (var row in content.Rows<BotSituationRSD>())
            if (row.Buddy.Length > 0 == row.Ultimates.Length > 0) yield return new($"a row names a buddy or an ultimate, not both and not none: '{row.Buddy}', '{row.Ultimates}'", row);
        var situations = content.KeysOf(typeof(BotSituationRSD));
        foreach (var item in content.Items.Values)
            if (item.ContentType is EItemContentType.Buddy or EItemContentType.Ultimate && !situations.Contains(item.FriendlyId)) yield return $"a row for {item.FriendlyId} is missing, which is in the catalog";
    }
}
