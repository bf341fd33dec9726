using System.Numerics;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Modes.CardBattle.Fighters;
using PawBrawl.Modes.CardBattle.Skills;

namespace PawBrawl.Modes.CardBattle.FighterStates;

/// <summary>The boss strikes all that stand in one lane, chosen by lot.</summary>
public sealed class BossBattleAutoAttackState(BattleRaidBoss boss) : CharacterBattleAttackState(ECharacterBattleState.AutoAttack, boss)
{
    const float c_ForwardFXOffset = 5, c_SideFXOffset = 4;

    ELane m_LaneToStrike = ELane.Count;
    string m_TriggerAnim = "AutoAttack";

    protected override string TriggerAnim => m_TriggerAnim;
    protected override BattleSkill Skill => Character.AutoAttack;
    protected override EBattleCharacterSkill CharacterSkill => EBattleCharacterSkill.AutoAttack;

    public override void Enter()
    {
        m_LaneToStrike = (ELane)Lehmer.Range(0, (int)ELane.Count);
        m_TriggerAnim = m_LaneToStrike + "Attack";
        base.Enter();
    }

    protected override void OnHitCalculation()
    {
        var struck = boss.CheckLaneHit(m_LaneToStrike);
        if (struck.Count > 0) Skill.ApplySkill(struck);
        m_Controller.SkillController.LaunchFX(Skill.SkillRSD, GetFXOffset(), starterFX: false);
    }

    Vector3 GetFXOffset() => m_LaneToStrike switch
    {
        ELane.Middle => m_Transform.Forward * c_ForwardFXOffset,
        ELane.Right => m_Transform.Forward * c_ForwardFXOffset - m_Transform.Right * c_SideFXOffset,
        ELane.Left => m_Transform.Forward * c_ForwardFXOffset + m_Transform.Right * c_SideFXOffset,
        _ => Vector3.Zero,
    };
}
