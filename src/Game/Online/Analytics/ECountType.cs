namespace PawBrawl.Online.Analytics;

/// <summary>What is counted of each unit in a match, for the reports.</summary>
public enum ECountType
{
    None = -1, DamageReceived, DamageDealt, KODealt, KOReceived, CrystalsHarvested, CrystalsCollected, CrystalsDropped, DeployCount, PowerUpCollected, UtlimateCount,
    RecallCount, ShieldPowerUpCount, HealthPowerUpCount, SpeedPowerUpCount, UltimatePowerUpCount, HarvestPowerUpCount, AttackPowerUpCount, HealthRecovered, DamageAbsorbed, Count,
}
