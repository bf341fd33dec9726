namespace PawBrawl.Match.Rules;

/// <summary>From where an attack hits.</summary>
public enum EAttackRange
{
    None, Melee, Ranged, Count,
}
