namespace PawBrawl.Data.Creatures;

/// <summary>What an ultimate is for.</summary>
public enum ESpellType
{
    None, Defensive, Harvest, Utility, Offensive, Count,
}
