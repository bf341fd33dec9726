namespace PawBrawl.Match.Rules;

/// <summary>What a formula can read of a unit.</summary>
public enum EFormulaProperty
{
    Life, LifeMissing, LifeRatio, LifePercent, LifePercentMissing, LifeRatioMissing, LifeMax, Shield, Crystal, FactorSpeedWaterToGround,
}
