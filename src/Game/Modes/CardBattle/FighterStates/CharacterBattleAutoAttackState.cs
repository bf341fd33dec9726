using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Skills;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>A buddy strikes again and again as long as somebody is near enough.</summary>
public sealed class CharacterBattleAutoAttackState(BattleController controller) : CharacterBattleAttackState(ECharacterBattleState.AutoAttack, controller)
{
    float m_TimeBetweenAttacks = 0.5f;

    /// <summary>From the first attack that it has finished, until it goes on.</summary>
    bool m_CanCheckForMove;

    protected override string TriggerAnim => "AutoAttack";
    protected override BattleSkill Skill => Character.AutoAttack;
    protected override EBattleCharacterSkill CharacterSkill => EBattleCharacterSkill.AutoAttack;

    public override void Enter()
    {
        base.Enter();
        m_TimeBetweenAttacks = Character.AttackSpeed;
    }

    public override void FrontUpdate()
    {
        base.FrontUpdate();
        if (!m_CanCheckForMove || m_Controller.SkillController.CheckCollisionForAttack()) return;
        m_CanCheckForMove = false;
        SetState(ECharacterBattleState.Move);
    }

    protected override void AnimEnd()
    {
        m_CanCheckForMove = true;
        Rest(m_TimeBetweenAttacks, () =>
            SetState(!m_Controller.CanMove || m_Controller.SkillController.CheckCollisionForAttack() ? ECharacterBattleState.AutoAttack : ECharacterBattleState.Move));
    }
}
