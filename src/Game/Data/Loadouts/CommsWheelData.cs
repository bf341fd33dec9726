using Newtonsoft.Json;
using PawBrawl.Backend.Requests;

namespace PawBrawl.Data.Loadouts;

/// <summary>What a player can say in a match: eight places, each with an item or nothing.</summary>
[JsonConverter(typeof(ReadAnew))]
public sealed class CommsWheelData : Entity
{
    public const int c_SlotCount = 8;

    public CommsWheelData() : this(new ID(Guid.NewGuid().ToString())) { }

    /// <summary>Begins with what the starter pack gives.</summary>
    public CommsWheelData(ID id) : base(id) => InitializeStarterPack();

    /// <summary>Friendly ids, clockwise from the top; none for an empty place.</summary>
    [JsonProperty(ObjectCreationHandling = ObjectCreationHandling.Replace)] public string?[] Slots { get; set; } = new string?[c_SlotCount];

    public int GetSlotCount() => Slots.Length;
    public string? GetWheelSlot(int index) => Slots.ElementAtOrDefault(index);

    public void SetWheelSlot(string? friendlyId, int index)
    {
        if (index < 0 || index >= Slots.Length) return;
        Slots[index] = friendlyId;
        FireOnUpdated();
    }

    void InitializeStarterPack()
    {
        if (StarterPackItemsData.Current is not { } pack) return;
        if (pack.InGameCommunication is not { } items) TQLog.Error("StarterPack emotes deserialization error");
        else items.Take(c_SlotCount).ToArray().CopyTo(Slots, 0);
    }
}
