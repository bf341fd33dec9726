using PawBrawl.Data.Sheets.Exploration;

namespace PawBrawl.Data.Collection;

/// <summary>Where the player gives buddies away and gains knowledge.</summary>
public static class BuddyMarket
{
    const string c_Knowledge = "KnowledgePoints";

    /// <summary>All that the player has gained so far.</summary>
    public static int Knowledge => DataManager.MyInventoryData.Elements?.GetValueOrDefault(c_Knowledge)?.Amount ?? 0;

    /// <summary>What a net of each better kind costs.</summary>
    public static IReadOnlyDictionary<ENetType, int> NetPrices { get; } = new Dictionary<ENetType, int> { [ENetType.Bronze] = 15, [ENetType.Silver] = 40, [ENetType.Gold] = 90 };

    /// <summary>What a buddy brings. An age that is not in the list counts as the first.</summary>
    public static int Worth(BuddyData buddy)
    {
        if (Sheets.General.SettingsRSD.Instance.KnowledgePointsFromAge is not { Count: > 0 } points) return 0;
        return points[buddy.Age >= 1 && buddy.Age <= points.Count ? buddy.Age - 1 : 0];
    }

    /// <summary>Below 0 when they never end.</summary>
    public static int NetsOf(ENetType net) => DataManager.MyInventoryData.GetElement(new CaptureNetData(net))?.Amount ?? 0;

    /// <summary>Who has enough knowledge, and not nets without end already.</summary>
    public static bool CanBuy(ENetType net) => NetsOf(net) >= 0 && Knowledge >= NetPrices[net];

    public static bool Buy(ENetType net)
    {
        if (!CanBuy(net)) return false;
        Gain(-NetPrices[net]);
        DataManager.MyInventoryData.AddElement(new CaptureNetData(net), 1);
        return true;
    }

    public static void Gain(int points)
    {
        if (!DataManager.MyInventoryData.AddQuantityofExisitngElement(c_Knowledge, points)) DataManager.MyInventoryData.Elements[c_Knowledge] = new InventoryElement("", "", points);
    }

    /// <summary>The points are there before anybody goes. Whoever goes leaves his teams too.</summary>
    public static void GiveAway(IReadOnlyCollection<BuddyData> buddies, int points)
    {
        var inventory = DataManager.MyInventoryData;
        if (inventory.Elements == null)
        {
            TQLog.Error("Nobody is given away: there is no bag for what that brings.");
            return;
        }
        if (!inventory.AddQuantityofExisitngElement(c_Knowledge, points)) inventory.Elements[c_Knowledge] = new InventoryElement("", "", points);
        foreach (var buddy in buddies)
        {
            foreach (var link in DataManager.GetTableArray<TeamBuddyLinkData>())
                if (link.BuddyID == buddy.ID) DataManager.RemoveData(link);
            DataManager.RemoveData(buddy);
        }
    }
}
