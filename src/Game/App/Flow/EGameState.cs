namespace PawBrawl.App.Flow;

/// <summary>What the game does between scenes.</summary>
public enum EGameState
{
    Loading, Unloading, Wait, End, Count,
}
