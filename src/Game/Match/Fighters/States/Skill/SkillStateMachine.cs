/*
 * Runs a fighter's lasting skills and makes their states on demand. StartSkill takes the
 * registered state or else finds the class by its name, creates and registers it, and then changes
 * to it. Later starts reuse the same object, so a state must reset its own fields.
 */
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Fighters.States.Skill;

/// <summary>Runs at most one lasting skill of a fighter.</summary>
public sealed class SkillStateMachine : DynamicFSM
{
    /// <summary>
    /// Keyed by the short name: two subclasses of the same name in different namespaces would make
    /// ToDictionary throw.
    /// </summary>
    static readonly Lazy<Dictionary<string, Type>> s_Skills =
        new(static () => typeof(SkillStateMachine).Assembly.GetTypes().Where(static type => type.IsSubclassOf(typeof(BaseSkillState))).ToDictionary(static type => type.Name));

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
            if (!s_Skills.Value.TryGetValue($"SkillState{skill}", out var type))
            {
                TQLog.Error($"Class \"SkillState{skill}\" not found");
                return;
            }
            // The class needs a public constructor that takes this machine alone; without one,
            // CreateInstance throws.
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
