namespace PawBrawl.Data.Creatures;

/// <summary>The buddy species. Other enumerations of buddies have other orders: convert by name.</summary>
public enum EBuddy
{
    None = -1, Reduruza, Vuzizo, Viveruz, Ridev, Ridazov, Ravozu, Fluffkin, Verovo, Zuririr, Duzod, Glidekin, Vuvavuvez, Count,
}
