using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Skills;

/// <summary>The movement that goes with a skill. Avatars show it on every peer, others on their own animator.</summary>
[Settings]
public sealed class SSAnimation
{
    public string TriggerName { get; set; } = "";
    public bool IsSkillLoop { get; set; }
    public bool IsStartSkillLoop { get; set; }
    public bool IsEndSkillLoop { get; set; }
    public bool IsSimpleSkill { get; set; }

    /// <summary>How much faster than it was made; 0 leaves it.</summary>
    public float Speed { get; set; }

    /// <param name="speedFactor">Pace of the whole animator while it lasts.</param>
    public void PlayAnim(UnitNetworker fighter, float speedFactor)
    {
        fighter.SetAnimationBool("IsStartSkillLoop", IsStartSkillLoop);
        fighter.SetAnimationBool("IsSkillLoop", IsSkillLoop);
        fighter.SetAnimationBool("IsEndSkillLoop", IsEndSkillLoop);
        fighter.SetAnimationBool("IsSimpleSkill", IsSimpleSkill || !IsStartSkillLoop && !IsSkillLoop && !IsEndSkillLoop);
        fighter.SetAnimationSpeed(speedFactor);
        if (TriggerName.Length > 0) fighter.SetAnimationTrigger(TriggerName);
    }

    public static void ResetAnim(UnitNetworker fighter)
    {
        fighter.SetAnimationBool("IsSkillLoop", false);
        fighter.SetAnimationBool("IsStartSkillLoop", false);
        fighter.SetAnimationBool("IsEndSkillLoop", false);
        fighter.SetAnimationBool("IsSimpleSkill", true);
        fighter.SetAnimationTrigger("StopSkillLoop");
        fighter.SetAnimationSpeed(1);
    }
}
