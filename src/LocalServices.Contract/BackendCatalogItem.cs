using System.Text.Json.Nodes;

namespace PawBrawl.Backend.Hosted;

/// <summary>An entry of the hosted catalog, as it comes.</summary>
public sealed record BackendCatalogItem
{
    public const string c_AllLanguages = "NEUTRAL";

    public required string Id { get; init; }

    public List<BackendAlternateId> AlternateIds { get; init; } = [];
    public string? ContentType { get; init; }

    /// <summary>Texts by language; <see cref="c_AllLanguages"/> serves for all others.</summary>
    public Dictionary<string, string>? Title { get; init; }
    public Dictionary<string, string>? Description { get; init; }

    /// <summary>Whatever belongs to the content type.</summary>
    public JsonObject? DisplayProperties { get; init; }

    /// <summary>What a shop sells or a bundle holds.</summary>
    public List<BackendItemReference> ItemReferences { get; init; } = [];
    public List<string>? Tags { get; init; }
    public string? Type { get; init; }
}

/// <summary>Another name of an entry, by its kind.</summary>
public sealed record BackendAlternateId(string Type, string Value)
{
    /// <summary>The kind of name by which all code knows items.</summary>
    public const string c_FriendlyId = "FriendlyId";
}

/// <param name="Id">The item's catalog id.</param>
/// <param name="PriceOptions">Prices to choose from; in the sale shops the second is the lower one.</param>
public sealed record BackendItemReference(string Id, int? Amount, List<BackendPrice> PriceOptions);

public sealed record BackendPrice(List<BackendPriceAmount> Amounts);

/// <param name="ItemId">The currency's catalog id.</param>
public sealed record BackendPriceAmount(string ItemId, int Amount);
