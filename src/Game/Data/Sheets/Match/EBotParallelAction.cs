namespace PawBrawl.Data.Sheets.Match;

/// <summary>Situations in which a bot summons a buddy or fires its ultimate beside its mission.</summary>
public enum EBotParallelAction
{
    None = -1, NoParallelAction, VoduzAction, Attack, OpponentAroundCrystal, Health, Hide, WaterMove, PickUpCrystals, RefillBuddies,
    Count,
}
