namespace PawBrawl.Data.Collection;

/// <summary>Where the player gives buddies away and gains knowledge.</summary>
public static class BuddyMarket
{
    const string c_Knowledge = "KnowledgePoints";

    /// <summary>All that the player has gained so far.</summary>
    public static int Knowledge => DataManager.MyInventoryData.Elements?.GetValueOrDefault(c_Knowledge)?.Amount ?? 0;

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
