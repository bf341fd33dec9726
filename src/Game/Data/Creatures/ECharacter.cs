namespace PawBrawl.Data.Creatures;

/// <summary>Everybody with a body of its own: avatars, buddies and their variants.</summary>
public enum ECharacter
{
    None = -1, Voduz, VoduzPB, Reduruza, Vuzizo, Viveruz, Ridev, Ridazov, Fluffkin, Ravozu, FrostveilVuzizo, ElectricReduruza, Verovo,
    Zuririr, Duzod, Glidekin, Special, Vuvavuvez, Count,
}

public static class CharacterNames
{
    /// <summary>None for a species without a body of its own.</summary>
    public static ECharacter ToECharacter(this EBuddy buddy) => Enum.TryParse(buddy.ToString(), out ECharacter character) ? character : ECharacter.None;
}
