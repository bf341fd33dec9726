namespace PawBrawl.Data;

/// <summary>The kinds of skills of a card-battle character.</summary>
public enum EBattleCharacterSkill
{
    EntrySkill, AutoAttack, ActiveSkill, Ultimate, SpecialAttack, Count,
}
