namespace PawBrawl.Menus.Shop;

/// <summary>The names are the friendly ids of the two currencies; the values are those of <see cref="Data.Items.ECollectableType"/>.</summary>
public enum EShopCurrencyType { None = -1, Crystal, Lumite, Count }
