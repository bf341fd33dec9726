using PawBrawl.Data.Items;
using PawBrawl.Data.Sheets.Match;

namespace PawBrawl.Match.Stage;

/// <summary>What kind of message an item is.</summary>
public static class Communication
{
    /// <summary>As the catalog says. Programs without one, such as a match tried out without an account, go by how the items are named.</summary>
    public static EInGameCommunicationType TypeOf(string id)
    {
        if (CatalogItemManager.Current?.GetItemByFriendlyID(Backend.Requests.FriendlyID.Get(id)) is InGameCommunicationCatalogItemData item) return item.CommunicationType;
        return id.StartsWith("Message") ? EInGameCommunicationType.ShortMessage : id.StartsWith("Emoticon") ? EInGameCommunicationType.Emoticon
            : id.StartsWith("Spray") ? EInGameCommunicationType.Spray : id.StartsWith("Gesture") ? EInGameCommunicationType.Gesture : EInGameCommunicationType.None;
    }
}
