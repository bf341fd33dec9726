namespace PawBrawl.Data.Creatures;

/// <summary>What takes part in a match.</summary>
public enum EPBType
{
    None = -1, Avatar, Buddy, Crystal, UnitSpecial, Item, Count,
}
