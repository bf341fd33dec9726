namespace PawBrawl.Menus.Shop.Fashion;

public enum EFashionShopSortOptions { Date, Name }

/// <summary>By what one pays with.</summary>
public enum EFashionShopFilterOptions { All, Premium, Crystal }
