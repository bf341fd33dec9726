namespace PawBrawl.Data.Sheets.Exploration;

/// <summary>How hard the mini-games of a capture are.</summary>
public enum EDifficultyQTE
{
    Easy, Medium, Hard, Impossible, Count,
}
