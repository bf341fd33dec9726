namespace PawBrawl.Match.Rules;

/// <summary>What passive effects change. Nothing is stored: whoever needs one gives its base and gets what it comes to.</summary>
public enum EUnitProperty
{
    None = -1,
    MoveSpeed, MoveWaterSpeed, CrystalRebound, CrystalCollect, AttackRate, RespawnTime, TotalHP, Damage, DamageReceived, CrystalDrop, Shield, Invulnerable,
    PickingRadius, Excited, Concealed, CrystalStealAsPickup, CCReceived, CCApplyied, BuffReceived, DebuffReceived,
    Count,
}
