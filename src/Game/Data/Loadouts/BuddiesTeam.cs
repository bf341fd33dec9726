using Newtonsoft.Json;

namespace PawBrawl.Data.Loadouts;

/// <summary>The three buddies that the player takes into a match.</summary>
public sealed class BuddiesTeam : PlayFabData
{
    public const int c_Places = 3;

    /// <summary>What the starter pack gives. Without one all places are empty.</summary>
    public BuddiesTeam() => InitializeStarterPack();

    /// <summary>In their order. A place may be empty.</summary>
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)] public BuddySlot?[]? BuddiesSlot { get; set; } = new BuddySlot?[c_Places];

    public override int CurrentDataVersion => 0;

    public void CheckSkinValidity(bool checkInventory)
    {
        foreach (var slot in BuddiesSlot ?? []) slot?.CheckSkinValidity(checkInventory);
    }

    protected override void OnVersionChanged() { }

    void InitializeStarterPack()
    {
        if (StarterPackItemsData.Current is not { } pack) return;
        if (pack.Buddies is not { } buddies) TQLog.Error("StarterPack buddies deserialization error");
        else if (buddies.Count < c_Places) TQLog.Error("StarterPack buddies count less than team count needed");
        else BuddiesSlot = [.. buddies.Take(c_Places).Select(static buddy => new BuddySlot(buddy))];
    }
}
