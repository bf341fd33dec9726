namespace PawBrawl.Match.Rules;

/// <summary>What a buddy is good at.</summary>
public enum EBuddyClass
{
    None = -1, Hunter, Protector, Gatherer, Troublemaker, Supporter, Count,
}
