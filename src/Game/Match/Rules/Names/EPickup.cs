namespace PawBrawl.Match.Rules;

/// <summary>Things to collect in an arena. Rule sets store the numbers.</summary>
public enum EPickup { None = -1, AttackBoost, Crystal, Crystal10, Crystal50, HarvestBoost, Life, ShieldUp, SpeedBoost, UltimateCharge, Count }
