namespace PawBrawl.App.Flow;

/// <summary>Pop-ups that any part of the program may raise.</summary>
public enum ECommonState
{
    Pause, Error, Info, PopUp, RateGame = 5, Win, Lose, Count,
}
