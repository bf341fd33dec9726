namespace PawBrawl.Modes.CardBattle.Flow;

/// <summary>The two kinds of card battle.</summary>
public enum EBattleMode
{
    Raid, PVP, Count,
}
