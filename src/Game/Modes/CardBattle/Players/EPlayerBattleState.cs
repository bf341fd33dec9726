namespace PawBrawl.Modes.CardBattle.Players;

/// <summary>What a player of a battle does: takes his first cards, plays them, takes new ones.</summary>
public enum EPlayerBattleState
{
    Init, PlayCards, DrawCards, Count,
}
