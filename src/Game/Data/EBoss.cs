namespace PawBrawl.Data;

/// <summary>The raid bosses.</summary>
public enum EBoss
{
    None, Direverid, Count,
}
