namespace PawBrawl.Match.Rules;

/// <summary>What an effect's amount changes.</summary>
public enum EEffectProperty { None, Damage, Heal, AddCrystal, ReduceCrystal, AddShield, AddHPMax, AddShieldMax, AddUltimateCharge, Count }
