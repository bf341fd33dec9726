namespace PawBrawl.Data.Sheets.Exploration;

/// <summary>Where a level exists: in a developer's session, in the game, or wherever.</summary>
public enum ELevelContext
{
    Debug, Game, All,
}
