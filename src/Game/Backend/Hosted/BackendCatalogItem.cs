using Newtonsoft.Json.Linq;

namespace PawBrawl.Backend.Hosted;

/// <summary>An entry of the hosted catalog, as it comes.</summary>
public sealed record BackendCatalogItem
{
    public required string Id { get; init; }

    public List<BackendAlternateId> AlternateIds { get; init; } = [];
    public string? ContentType { get; init; }

    /// <summary>Texts by language; "NEUTRAL" serves for all others.</summary>
    public Dictionary<string, string>? Title { get; init; }
    public Dictionary<string, string>? Description { get; init; }

    /// <summary>Whatever belongs to the content type.</summary>
    public JObject? DisplayProperties { get; init; }

    /// <summary>What a shop sells or a bundle holds.</summary>
    public List<BackendItemReference> ItemReferences { get; init; } = [];
    public List<string>? Tags { get; init; }
    public string? Type { get; init; }
}

/// <summary>Another name of an entry, by its kind, such as "FriendlyId".</summary>
public sealed record BackendAlternateId(string Type, string Value);

/// <param name="Id">The item's catalog id.</param>
/// <param name="PriceOptions">Prices to choose from; in the sale shops the second is the lower one.</param>
public sealed record BackendItemReference(string Id, int? Amount, List<BackendPrice> PriceOptions);

public sealed record BackendPrice(List<BackendPriceAmount> Amounts);

/// <param name="ItemId">The currency's catalog id.</param>
public sealed record BackendPriceAmount(string ItemId, int Amount);
