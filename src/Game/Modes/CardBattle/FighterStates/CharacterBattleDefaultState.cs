using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>The boss chooses what comes next in its order. At the end it strikes once in place of the first entry, and goes on with the second.</summary>
public sealed class CharacterBattleDefaultState(BattleController controller) : CharacterBattleState(ECharacterBattleState.Default, controller)
{
    int m_NextStateIndex;

    public override void Enter()
    {
        base.Enter();
        if (Character.CharacterRSD is not BossBattleRSD row) return;
        var next = row.GetState(m_NextStateIndex);
        if (next == ECharacterBattleState.Count) (next, m_NextStateIndex) = (ECharacterBattleState.AutoAttack, 1);
        else m_NextStateIndex++;
        SetState(next);
    }
}
