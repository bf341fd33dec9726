namespace PawBrawl.Data.Items;

/// <summary>How rare an item is.</summary>
public enum EItemRarity
{
    None = -1, Common, Rare, Epic, Mythical, Count,
}
