namespace PawBrawl.Modes.CardBattle.Fighters;

/// <summary>The lanes as the boss strikes them: with its right fist, its horns, its left fist.</summary>
public enum ELane
{
    Right, Middle, Left, Count,
}
