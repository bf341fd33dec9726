using PawBrawl.Match.SkillFiles;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Skills;

/// <summary>A fighter moves as his skill says.</summary>
public static class SkillAnimations
{
    extension(SSAnimation animation)
    {
        /// <param name="speedFactor">Pace of the whole animator while it lasts.</param>
        public void PlayAnim(UnitNetworker fighter, float speedFactor)
        {
            fighter.Animation.SetBool("IsStartSkillLoop", animation.IsStartSkillLoop);
            fighter.Animation.SetBool("IsSkillLoop", animation.IsSkillLoop);
            fighter.Animation.SetBool("IsEndSkillLoop", animation.IsEndSkillLoop);
            fighter.Animation.SetBool("IsSimpleSkill", animation.IsSimpleSkill || !animation.IsStartSkillLoop && !animation.IsSkillLoop && !animation.IsEndSkillLoop);
            fighter.Animation.SetSpeed(speedFactor);
            if (animation.TriggerName.Length > 0) fighter.Animation.SetTrigger(animation.TriggerName);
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
}
