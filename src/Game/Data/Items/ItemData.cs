using System.Text.Json.Nodes;
using Newtonsoft.Json;
using PawBrawl.Backend.Client;
using PawBrawl.Backend.Hosted;
using PawBrawl.Backend.Requests;

namespace PawBrawl.Data.Items;

/// <summary>What items of the catalog and owned items have in common. All code names items by their friendly ids.</summary>
public abstract class ItemData : Entity
{
    static readonly JsonSerializerSettings s_Merge = new() { ContractResolver = new CollectionClearingContractResolver() };

    protected ItemData(BackendCatalogItem? entry, ID id) : base(id)
    {
        FriendlyID = ParseFriendlyID(entry);
        ContentType = ParseContentType(entry);
    }

    public FriendlyID? FriendlyID { get; protected set; }
    public EItemContentType ContentType { get; protected set; }
    public abstract EItemRarity Rarity { get; set; }

    public static FriendlyID? ParseFriendlyID(BackendCatalogItem? entry) =>
        FriendlyID.Get(entry?.AlternateIds.Where(static id => id.Type == BackendAlternateId.c_FriendlyId).Select(static id => id.Value).FirstOrDefault());

    public static EItemContentType ParseContentType(BackendCatalogItem? entry) =>
        Enum.TryParse(entry?.ContentType, ignoreCase: true, out EItemContentType type) && Enum.IsDefined(type) ? type : EItemContentType.None;

    /// <summary>Sets each property that a text in JSON has a member of the same name for; what matches nothing is left out.</summary>
    public void Deserialize(string json) => JsonConvert.PopulateObject(json, this, s_Merge);

    protected void Merge(JsonObject? displayProperties)
    {
        if (displayProperties != null) Deserialize(displayProperties.ToJsonString());
    }

    public override string ToString() => $"{ContentType} {FriendlyID} {Rarity}";
}
