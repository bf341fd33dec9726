using Newtonsoft.Json;
using PawBrawl.Backend.Requests;
using PawBrawl.Data.Items;
using PawBrawl.Data.Saves;

namespace PawBrawl.Data.Loadouts;

/// <summary>One place of a player's team: a buddy and the skin it wears.</summary>
[JsonConverter(typeof(ReadAnew))]
public sealed class BuddySlot : EntityVersioningData
{
    public BuddySlot() { }

    public BuddySlot(string buddyFriendlyId, string buddySkinFriendlyId = "") : base(new ID(Guid.NewGuid().ToString())) =>
        (IDBuddy, IDSkin) = (buddyFriendlyId, buddySkinFriendlyId);

    public BuddySlot(BuddySlot? other) : base(new ID(Guid.NewGuid().ToString())) => (IDBuddy, IDSkin) = (other?.IDBuddy, other?.IDSkin);

    public string? IDBuddy { get; set; }

    /// <summary>None or empty for the buddy's own looks.</summary>
    public string? IDSkin { get; set; }

    public override int CurrentDataVersion => 2;

    /// <param name="checkInventory">False trusts what is stored.</param>
    public bool IsValidSkin(bool checkInventory) =>
        string.IsNullOrEmpty(IDSkin) || !checkInventory || InventoryItemManager.Current is not { } inventory || inventory.HasItemByFriendlyID(IDSkin);

    /// <summary>Takes off what the player does not own.</summary>
    public void CheckSkinValidity(bool checkInventory)
    {
        if (IsValidSkin(checkInventory)) return;
        TQLog.Error($"Skin ({IDSkin}) should be owned by player, fix by using default buddy skin");
        IDSkin = null;
    }

    protected override void OnVersionChanged()
    {
        if (DataVersion >= 1 || IDBuddy != "Fluffkit") return;
        TQLog.Warning("typo on Fluffkit, fix it with Fluffkin");
        IDBuddy = "Fluffkin";
    }
}
