using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>The boss was interrupted.</summary>
public sealed class BossBattleFlinchState(BattleController controller) : CharacterBattleAnimationState(ECharacterBattleState.Flinch, controller)
{
    protected override string TriggerAnim => "Flinch";
}
