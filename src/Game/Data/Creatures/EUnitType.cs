namespace PawBrawl.Data.Creatures;

/// <summary>A player's units by their slots.</summary>
public enum EUnitType
{
    None = -1, Avatar, Buddy1, Buddy2, Buddy3, UnitSpecial, Count,
}
