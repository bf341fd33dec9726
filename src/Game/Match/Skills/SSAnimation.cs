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
        fighter.Animation.SetBool("IsStartSkillLoop", IsStartSkillLoop);
        fighter.Animation.SetBool("IsSkillLoop", IsSkillLoop);
        fighter.Animation.SetBool("IsEndSkillLoop", IsEndSkillLoop);
        fighter.Animation.SetBool("IsSimpleSkill", IsSimpleSkill || !IsStartSkillLoop && !IsSkillLoop && !IsEndSkillLoop);
        fighter.Animation.SetSpeed(speedFactor);
        if (TriggerName.Length > 0) fighter.Animation.SetTrigger(TriggerName);
    }

    public static void ResetAnim(UnitNetworker fighter)
    {
        fighter.Animation.SetBool("IsSkillLoop", false);
        fighter.Animation.SetBool("IsStartSkillLoop", false);
        fighter.Animation.SetBool("IsEndSkillLoop", false);
        fighter.Animation.SetBool("IsSimpleSkill", true);
        fighter.Animation.SetTrigger("StopSkillLoop");
        fighter.Animation.SetSpeed(1);
    }
}
