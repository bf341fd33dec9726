namespace PawBrawl.Data.Creatures;

/// <summary>From where an attack hits.</summary>
public enum EAttackRange
{
    None, Melee, Ranged, Count,
}
