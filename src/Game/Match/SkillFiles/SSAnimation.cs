
namespace PawBrawl.Match.SkillFiles;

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
}
