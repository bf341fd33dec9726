namespace PawBrawl.Match.Rules;

/// <summary>What caused a damage or an effect.</summary>
public enum EDamageSource
{
    None = -1, VoduzMelee, VoduzWeapon1, VoduzWeapon2, VoduzUltimate, VoduzHarvest, VoduzPassiveEffect,
    Buddy1EntrySkill, Buddy1PassiveSkill, Buddy1AutoAttack, Buddy2EntrySkill, Buddy2PassiveSkill, Buddy2AutoAttack,
    Buddy3EntrySkill, Buddy3PassiveSkill, Buddy3AutoAttack, UnitSpecial, Pickup, World, Count,
}
