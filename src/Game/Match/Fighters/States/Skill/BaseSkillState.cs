/*
 * Base of the states that SkillStateMachine runs. Leaving one that is marked as an entry skill
 * calls ExitEntrySkillState, which lets the fighter fight only if the skill machine is back at
 * None by then.
 */
using PawBrawl.Match.Rules;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Fighters.States.Skill;

public abstract class BaseSkillState(EFighterSkillState reference, SkillStateMachine stateMachine) : FSMState(reference)
{
    protected readonly SkillStateMachine m_StateMachine = stateMachine;

    /// <summary>With its end the fighter has arrived and may act.</summary>
    protected bool m_IsEntrySkill = true;

    protected FighterStateMachine FighterMachine => m_StateMachine.FighterStateMachine;
    protected UnitNetworker Fighter => m_StateMachine.FighterStateMachine.Fighter;

    public override void Exit()
    {
        base.Exit();
        if (m_IsEntrySkill) FighterMachine.ExitEntrySkillState();
    }
}

/// <summary>No skill runs.</summary>
public sealed class NormalState : BaseSkillState
{
    /// <summary>
    /// Must not count as an entry skill, as it is left when a skill starts.
    /// </summary>
    public NormalState(SkillStateMachine stateMachine) : base(EFighterSkillState.None, stateMachine) => m_IsEntrySkill = false;
}
