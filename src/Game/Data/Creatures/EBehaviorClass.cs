namespace PawBrawl.Data.Creatures;

/// <summary>How a buddy behaves in the arena.</summary>
public enum EBehaviorClass
{
    None = -1, Attack, Defend, Harvest, Follow, Support, Scientist, Count,
}
