namespace PawBrawl.Data.Sheets.Battle;

/// <summary>The kinds of skills of a card-battle character.</summary>
public enum EBattleCharacterSkill
{
    EntrySkill, AutoAttack, ActiveSkill, Ultimate, SpecialAttack, Count,
}
