namespace PawBrawl.App.Boot;

/// <summary>Stores that the game is sold in.</summary>
public enum EMarket
{
    Default, Count,
}
