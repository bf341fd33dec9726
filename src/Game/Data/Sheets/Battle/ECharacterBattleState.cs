namespace PawBrawl.Data.Sheets.Battle;

/// <summary>What a card-battle character is doing.</summary>
public enum ECharacterBattleState
{
    Default, EntrySkill, AutoAttack, ActiveSkill, SpecialAttack, ChargingUltimate, Ultimate, Move, Stun, Flinch, Death, End, Victory,
    Count,
}
