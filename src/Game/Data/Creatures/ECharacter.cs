namespace PawBrawl.Data.Creatures;

/// <summary>Everybody with a body of its own: avatars, buddies and their variants.</summary>
public enum ECharacter
{
    None = -1, Voduz, VoduzPB, Reduruza, Vuzizo, Viveruz, Ridev, Ridazov, Fluffkin, Ravozu, FrostveilVuzizo, ElectricReduruza, Verovo,
    Zuririr, Duzod, Glidekin, Special, Vuvavuvez, Count,
}
