using PawBrawl.Data.Sheets.Exploration;
using PawBrawl.Data.Sheets.General;

namespace PawBrawl.Data.Collection;

/// <summary>Where the player gives buddies away for knowledge, and buys nets with it.</summary>
public static class BuddyMarket
{
    const string c_Knowledge = "KnowledgePoints";

    /// <summary>What the player has to spend.</summary>
    public static int Knowledge => DataManager.MyInventoryData.Elements?.GetValueOrDefault(c_Knowledge)?.Amount ?? 0;

    /// <summary>0 for what is not sold.</summary>
    public static int PriceOf(ENetType net) => CaptureNetRSD.GetNetInfo(net)?.Price ?? 0;

    /// <summary>What a buddy brings. An age that is not in the list counts as the first.</summary>
    public static int Worth(BuddyData buddy)
    {
        if (SettingsRSD.Instance.KnowledgePointsFromAge is not { Count: > 0 } points) return 0;
        return points[buddy.Age >= 1 && buddy.Age <= points.Count ? buddy.Age - 1 : 0];
    }

    /// <summary>Below 0 when they never end.</summary>
    public static int NetsOf(ENetType net) => DataManager.MyInventoryData.GetElement(new CaptureNetData(net))?.Amount ?? 0;

    /// <summary>Who has enough knowledge, and not nets without end already.</summary>
    public static bool CanBuy(ENetType net) => PriceOf(net) is > 0 and var price && NetsOf(net) >= 0 && Knowledge >= price;

    public static bool Buy(ENetType net)
    {
        if (!CanBuy(net)) return false;
        Gain(-PriceOf(net));
        DataManager.MyInventoryData.AddElement(new CaptureNetData(net), 1);
        return true;
    }

    public static void Gain(int points)
    {
        if (!DataManager.MyInventoryData.AddQuantityofExisitngElement(c_Knowledge, points)) DataManager.MyInventoryData.Elements[c_Knowledge] = new InventoryElement("", "", points);
    }

    /// <summary>Nobody may be left alone: without a buddy there is no battle any more.</summary>
    public static bool IsSomebodyLeft(int going) => going < DataManager.MyPlayerBuddies.Count;

    /// <summary>The points are there before anybody goes. Whoever goes leaves his teams too.</summary>
    public static void GiveAway(IReadOnlyCollection<BuddyData> buddies, int points)
    {
        if (!IsSomebodyLeft(buddies.Count)) return;
        if (DataManager.MyInventoryData.Elements == null)
        {
            TQLog.Error("Nobody is given away: there is no bag for what that brings.");
            return;
        }
        Gain(points);
        foreach (var buddy in buddies)
        {
            foreach (var link in DataManager.GetTableArray<TeamBuddyLinkData>())
                if (link.BuddyID == buddy.ID) DataManager.RemoveData(link);
            DataManager.RemoveData(buddy);
        }
    }
}
