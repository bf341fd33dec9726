using PawBrawl.Backend.Requests;

namespace PawBrawl.Data.Items;

/// <summary>A line of what can be won.</summary>
/// <param name="Odds">0 to 1.</param>
public sealed record PossibleReward(CatalogItemData? CatalogItemData, int MinQuantity, int MaxQuantity, float Odds = 1)
{
    public FriendlyID? Item => CatalogItemData?.FriendlyID;
}
