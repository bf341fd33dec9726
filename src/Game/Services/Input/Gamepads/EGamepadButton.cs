namespace PawBrawl.Services.Input;

/// <summary>What the buttons of a pad mean to the game.</summary>
public enum EGamepadButton
{
    Left, Right, Up, Down, A, B, X, Y, Start, Select, L, R, Count,
}
