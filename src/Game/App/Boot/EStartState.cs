namespace PawBrawl.App.Boot;

/// <summary>Where a developer wants the game to begin.</summary>
public enum EStartState
{
    Game, PBDebug,
}
