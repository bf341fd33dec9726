namespace PawBrawl.Data.Items;

/// <summary>The shelves of the fashion shop; their names are tags of shop records.</summary>
public enum EFashionShopCategory
{
    None = -1, Featured, FashionSet, Headwear, Attire, Weapon, Flair,
}
