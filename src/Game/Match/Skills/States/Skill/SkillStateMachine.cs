/*
 * Keeps the lasting skills of one fighter as states and changes between them, starting in None.
 * StartSkill creates and registers a state when it is first asked for, then changes to it. Later
 * starts get the same instance, so a state has to reset its fields on entering.
 */
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Skills.States.Skill;

/// <summary>Runs at most one lasting skill of a fighter.</summary>
public sealed class SkillStateMachine : DynamicFSM
{
    public SkillStateMachine(FighterStateMachine fighterStateMachine) : base("SkillStateMachine")
    {
        FighterStateMachine = fighterStateMachine;
        SetDefaultOption(EQueue.Clear);
        SetDefaultOption(EStack.Replace);
        SetDefaultOption(EExit.DoNothing);
        RegisterState(new NormalState(this));
        ChangeState(EFighterSkillState.None);
    }

    public FighterStateMachine FighterStateMachine { get; }

    public void StartSkill(EFighterSkillState skill)
    {
        if (skill == EFighterSkillState.None) return;
        if (!States.ContainsKey(skill))
        {
            // The class is found by name: value X needs a class SkillStateX in this namespace,
            // with a constructor that takes this machine. Renaming either one shows only at run
            // time, as a logged error.
            if (typeof(SkillStateMachine).Assembly.GetType($"{typeof(SkillStateMachine).Namespace}.SkillState{skill}") is not { } type)
            {
                TQLog.Error($"Class \"SkillState{skill}\" not found");
                return;
            }
            if (Activator.CreateInstance(type, [this]) is not BaseSkillState state)
            {
                TQLog.Error($"Impossible to create SkillState for {skill}");
                return;
            }
            RegisterState(state);
        }
        ChangeState(skill);
    }
}
