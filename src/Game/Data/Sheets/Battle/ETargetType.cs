namespace PawBrawl.Data.Sheets.Battle;

/// <summary>Whom a card-battle skill takes.</summary>
public enum ETargetType
{
    Ennemies, Allies, SelfOnly, AlliesOnly, Count,
}
