namespace PawBrawl.App.Flow;

/// <summary>How a scene's game ended; Count while it goes on.</summary>
public enum EGameEnd
{
    Win, Lose, Reload, ActionWorld, PawBrawl, Overworld, Battle, ActionWorldBuilding, Exit, Count,
}
