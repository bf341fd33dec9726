namespace PawBrawl.App;

/// <summary>Stores that the game is sold in.</summary>
public enum EMarket
{
    Default, Count,
}
