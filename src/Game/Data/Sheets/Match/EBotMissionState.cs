namespace PawBrawl.Data.Sheets.Match;

/// <summary>What a bot sets out to do. Those of the tutorial begin with FTUE.</summary>
public enum EBotMissionState
{
    None = -1, Harvest, Attack, Flee, Patrol, HealthPickUp, CrystalPickUp, HideInBush, HelpFriend,
    FTUEAttack, FTUEHarvest, FTUEAttackMelee, FTUEImmobileAttackMelee, FTUESummonRidevOnce, FTUEWaitOnce,
    Count,
}
