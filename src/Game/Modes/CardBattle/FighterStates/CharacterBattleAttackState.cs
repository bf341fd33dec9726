using System.Numerics;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Skills;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>Uses a skill, which strikes where its clip says so, and rests afterwards. A played card interrupts it.</summary>
public abstract class CharacterBattleAttackState(ECharacterBattleState state, BattleController controller) : CharacterBattleAnimationState(state, controller)
{
    Routine? m_Rest;

    protected abstract BattleSkill Skill { get; }

    /// <summary>After which kind of skill it rests.</summary>
    protected abstract EBattleCharacterSkill CharacterSkill { get; }

    public override void Enter()
    {
        base.Enter();
        Character.OnCastActiveSkill += CastActiveSkill;
        Character.OnCastUltimate += CastUltimate;
        m_Controller.OnHitCalculation += OnHitCalculation;
        m_Controller.OnPlaySFXTriggered += OnPlaySFXTriggered;
    }

    public override void Exit()
    {
        CoroutineManager.StopCoroutine(m_Rest);
        m_Rest = null;
        Character.OnCastActiveSkill -= CastActiveSkill;
        Character.OnCastUltimate -= CastUltimate;
        m_Controller.OnHitCalculation -= OnHitCalculation;
        m_Controller.OnPlaySFXTriggered -= OnPlaySFXTriggered;
        base.Exit();
    }

    protected override void PlayAnim(string triggerAnim)
    {
        base.PlayAnim(triggerAnim);
        m_Controller.SkillController.LaunchFX(Skill.SkillRSD, Vector3.Zero, starterFX: true);
    }

    protected override void AnimEnd() => Rest(Character.CharacterRSD.GetSkillRestTime(CharacterSkill), GoToDefaultState);

    protected void Rest(float seconds, Action done) => m_Rest = After(seconds, done);

    protected virtual void OnHitCalculation() => m_Controller.SkillController.LaunchSkill(Character, Skill);
    protected virtual void OnPlaySFXTriggered() => m_Controller.Play(EFmodEvent.Battle_SkillsSFX_MeleeAutoAttackSFX);

    void CastActiveSkill() => m_Controller.SetState(ECharacterBattleState.ActiveSkill);
    void CastUltimate() => m_Controller.SetState(ECharacterBattleState.Ultimate);
}
