using System.Runtime.Serialization;
using Newtonsoft.Json;
using PawBrawl.Data.Sheets.Exploration;

namespace PawBrawl.Data.Collection;

/// <summary>Things that somebody carries through the lands. All copies of the record share them.</summary>
public record struct SInventoryData : IBaseData
{
    public string ID { get; set; }
    public string OwnerID { get; set; }

    /// <summary>By their ids.</summary>
    [JsonProperty(ItemTypeNameHandling = TypeNameHandling.Auto)] public Dictionary<string, InventoryElement> Elements { get; set; }
}

public class InventoryElement
{
    public InventoryElement() { }
    public InventoryElement(string displayName, string description, int amount) => (DisplayName, Description, Amount) = (displayName, description, amount);

    [JsonProperty] public virtual string ID => "TQGame.InventoryElement";
    [JsonIgnore] public string DisplayName { get; set; } = "";
    [JsonIgnore] public string Description { get; set; } = "";
    public int Amount { get; set; }
}

/// <summary>Capture nets of one kind.</summary>
public sealed class CaptureNetData : InventoryElement, ICaptureNetData
{
    public CaptureNetData() { }

    public CaptureNetData(ENetType netType, int amount = 1)
    {
        (NetType, Amount) = (netType, amount);
        UpdateDescription();
    }

    public CaptureNetData(ENetType netType, string displayName, string description, int amount) : base(displayName, description, amount) => NetType = netType;

    public ENetType NetType { get; set; }
    public override string ID => "TQGame.CaptureNetData_" + NetType;

    /// <summary>In the language of now.</summary>
    public void UpdateDescription() => (DisplayName, Description) = (Localization.GetLocalizedText("ItemTitle" + ID), Localization.GetLocalizedText("ItemDescription" + ID));

    [OnDeserialized]
    internal void OnDeserialized(StreamingContext context) => UpdateDescription();
}

public static class InventoryHelper
{
    public static bool Contains(this SInventoryData inventory, string key) => inventory.Elements.ContainsKey(key);
    public static InventoryElement? GetElement(this SInventoryData inventory, string key) => inventory.Elements.GetValueOrDefault(key);
    public static InventoryElement? GetElement(this SInventoryData inventory, InventoryElement element) => inventory.GetElement(element.ID);

    /// <summary>To those that are there already, if any.</summary>
    public static void AddElement(this SInventoryData inventory, InventoryElement? element, int amount)
    {
        if (element == null || inventory.AddQuantityofExisitngElement(element.ID, amount)) return;
        inventory.Elements[element.ID] = element;
        element.Amount = amount;
    }

    /// <summary>False when there is none.</summary>
    public static bool AddQuantityofExisitngElement(this SInventoryData inventory, string elementId, int amount)
    {
        if (inventory.GetElement(elementId) is not { } held) return false;
        held.Amount += amount;
        return true;
    }

    /// <summary>For developers.</summary>
    public static void DebugLogInventary(this SInventoryData inventory)
    {
        foreach (var (id, element) in inventory.Elements) TQLog.Info($"key : {id}, amount :{element.Amount}");
    }

    /// <summary>Whether some are left. The last one takes the element with it.</summary>
    public static bool RemoveAmountElement(this SInventoryData inventory, InventoryElement element, int amount)
    {
        if (inventory.GetElement(element) is not { } held) return false;
        held.Amount -= amount;
        if (held.Amount > 0) return true;
        inventory.Elements.Remove(element.ID);
        return false;
    }
}
