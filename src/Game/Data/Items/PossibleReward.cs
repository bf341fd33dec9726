using PawBrawl.Backend.Requests;

namespace PawBrawl.Data.Items;

/// <summary>A line of what can be won.</summary>
/// <param name="Odds">0 to 1.</param>
public sealed record PossibleReward(CatalogItemData? CatalogItemData, int MinQuantity, int MaxQuantity, float Odds = 1)
{
    public FriendlyID? Item => CatalogItemData?.FriendlyID;

    /// <summary>What the services give, by its friendly id. None without an amount.</summary>
    public static PossibleReward? GetFrom(string? friendlyId, int? amount) =>
        amount is { } count ? new(CatalogItemManager.Current?.GetItemByFriendlyID(friendlyId), count, count) : null;

    /// <summary>The first item of that kind and rarity.</summary>
    public static PossibleReward GetFrom(PossibleRarityRewards some) =>
        new(CatalogItemManager.Current?.GetItem(Misc.ParseEnum(some.ContentType.FirstOrDefault() ?? "", EItemContentType.None), Misc.ParseEnum(some.Rarity, EItemRarity.None)), some.Amount, some.Amount);
}
