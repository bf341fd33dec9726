namespace PawBrawl.Menus.Shop.Fashion;

/// <summary>What a page's lists are for.</summary>
public enum EFashionShopDropDownType { Filter, Sort }

public enum EFashionShopSortOptions { Date, Name }

/// <summary>By what one pays with.</summary>
public enum EFashionShopFilterOptions { All, Premium, Crystal }
