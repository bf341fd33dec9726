namespace PawBrawl.Data.Creatures;

/// <summary>How a buddy gets about, besides walking.</summary>
public enum EBuddyMovement
{
    None, Climber, Flying, Swimming, Bouncy, Plant, Count,
}
