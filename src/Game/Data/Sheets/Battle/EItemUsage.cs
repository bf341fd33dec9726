namespace PawBrawl.Data.Sheets.Battle;

/// <summary>Whether an item lasts for ever or is used up.</summary>
public enum EItemUsage
{
    Infinite, Unit, Count,
}
