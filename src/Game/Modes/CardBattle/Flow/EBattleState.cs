namespace PawBrawl.Modes.CardBattle.Flow;

/// <summary>The way of a battle.</summary>
public enum EBattleState
{
    Init, InGame, Win, Lose, Count,
}
