namespace PawBrawl.Data.Creatures;

/// <summary>What kind of being a buddy is.</summary>
public enum EBuddyFamilly
{
    None, Animal, Amphibian, Inorganic, Count,
}
