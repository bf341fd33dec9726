namespace PawBrawl.Match.Rules;

/// <summary>All attacks; a double underscore is the folder of the asset.</summary>
public enum ESSAttack
{
    None = -1,
    VoduzWeapons__BasketBallAttack, VoduzWeapons__BoomrangAttack, VoduzWeapons__HammerAttack, VoduzWeapons__RubberArrowsAttack, VoduzWeapons__TennisBallAttack,
    Buddies__DuzodAttack, Buddies__DuzodEntrySkill, Buddies__VerovoAttack, Buddies__VerovoEntrySkill, Buddies__VuvavuvezAttack, Buddies__VuvavuvezEntrySkill,
    Buddies__RavozuAttack, Buddies__RavozuEntrySkill, Buddies__RidazovAttack, Buddies__RidazovEntrySkill, Buddies__ReduruzaAttack, Buddies__ReduruzaEntrySkill,
    Buddies__DireveridAttack, Buddies__DireveridEntrySkill, Buddies__GlidekinAttack, Buddies__GlidekinEntrySkill, Buddies__RidevAttack, Buddies__RidevEntrySkill,
    Buddies__VuzizoAttack, Buddies__VuzizoEntrySkill, Buddies__ViveruzAttack, Buddies__ViveruzEntrySkill, Buddies__FluffkinAttack, Buddies__FluffkinEntrySkill,
    Buddies__ZuririrAttack, Buddies__ZuririrEntrySkill,
    Count,
}
