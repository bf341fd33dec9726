namespace PawBrawl.Backend.Hosted;

/// <param name="ContinuationToken">Asks for the next page; none after the last.</param>
public sealed record ItemPage<T>(List<T> Items, string? ContinuationToken);

/// <param name="Language">A culture's name, such as "en-US".</param>
public sealed record SearchItems(string? ContinuationToken, int Count, string Select, string Language) : HostedRequest<ItemPage<BackendCatalogItem>>;

/// <param name="PlayFabId">None for the signed-in player; only match servers may name another.</param>
public sealed record GetInventoryItems(string? ContinuationToken, int Count, string CollectionId = "default", string? PlayFabId = null) : HostedRequest<ItemPage<BackendInventoryItem>>;
