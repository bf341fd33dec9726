namespace PawBrawl.Data.Items;

/// <summary>The shops; their names are the friendly ids of their catalog records.</summary>
public enum EShopType
{
    None = -1, EssentialShop, EssentialShopDailySales, FashionShop, BuddySkinsShop, Count,
}
