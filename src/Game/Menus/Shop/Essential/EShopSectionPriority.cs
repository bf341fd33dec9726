namespace PawBrawl.Menus.Shop.Essential;

/// <summary>The sections of the general shop from top to bottom. A shop of the catalog belongs to the one that its tag names.</summary>
public enum EShopSectionPriority { None = -1, Featured, DailySaleIGC, DailySalePGC, General, Buddies, Currency, Count }
