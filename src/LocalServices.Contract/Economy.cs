namespace PawBrawl.Backend.Hosted;

/// <param name="ContinuationToken">Asks for the next page; none after the last.</param>
public sealed record ItemPage<T>(List<T> Items, string? ContinuationToken);

/// <param name="Language">A culture's name, such as "en-US".</param>
public sealed record SearchItems(string? ContinuationToken, int Count, string Select, string Language) : HostedRequest<ItemPage<BackendCatalogItem>>;

/// <param name="PlayFabId">None for the signed-in player; only match servers may name another.</param>
public sealed record GetInventoryItems(string? ContinuationToken, int Count, string CollectionId = BackendInventoryItem.c_DefaultStack, string? PlayFabId = null) : HostedRequest<ItemPage<BackendInventoryItem>>;

/// <summary>Buys something that a shop offers, or takes what costs nothing but has to be earned.</summary>
/// <param name="Price">Of one, as it is shown: at any other the services refuse.</param>
/// <param name="PurchaseId">One for each time that the player says yes. Sent again after a lost answer, it buys nothing twice.</param>
public sealed record PurchaseItem(string ItemId, string StoreId, int Quantity, string CurrencyId, int Price, string PurchaseId) : HostedRequest<PurchaseResult>;

/// <param name="Balance">What is left of the currency.</param>
public sealed record PurchaseResult(IReadOnlyList<GrantedItem> Items, int Balance);

/// <summary>One line of what a player was given.</summary>
public sealed record GrantedItem(string FriendlyId, string StackId, int Amount, string? DisplayPropertiesSerializedJSON);
