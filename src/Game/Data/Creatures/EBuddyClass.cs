namespace PawBrawl.Data.Creatures;

/// <summary>What a buddy is good at.</summary>
public enum EBuddyClass
{
    None = -1, Hunter, Protector, Gatherer, Troublemaker, Supporter, Count,
}
