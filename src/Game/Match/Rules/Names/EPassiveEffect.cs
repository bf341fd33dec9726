namespace PawBrawl.Match.Rules;

/// <summary>All passive effects, each an asset of its name. Rule sets store the numbers.</summary>
public enum EPassiveEffect
{
    None = -1,
    DuzodBubbleSpeedCompensator, DuzodBubbleSpeedDown, BotFTUE, CharmSpeed, CrunchTime, Excited, Invulnerable, PassiveDuzod, PassiveVerovo, PassiveVuvavuvez,
    PassiveRavozu, PassiveRidazov, PassiveReduruza, PassiveDireverid, PassiveGlidekin, PassiveHammer, PassiveRidev, PassiveVuzizo, PassiveViveruz, PassiveFluffkin,
    PassiveZuririr, PickupAttackBoost, PickupHarvestBoost, Shield, SpawnInvulnerability, SpeedBoost, TotemAllySpeedUp, TotemEnemySpeedDown, UltimateAegis,
    Count,
}
