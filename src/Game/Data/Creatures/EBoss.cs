namespace PawBrawl.Data.Creatures;

/// <summary>The raid bosses.</summary>
public enum EBoss
{
    None, Direverid, Count,
}
