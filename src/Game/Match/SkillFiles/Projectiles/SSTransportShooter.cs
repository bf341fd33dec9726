namespace PawBrawl.Match.SkillFiles;

/// <summary>The shooter flies along: dashes and rolls.</summary>
[Settings]
public sealed class SSTransportShooter
{
    public bool Activated { get; set; }

    /// <summary>When it lets him go; 0 for the end.</summary>
    public float ControlDuration { get; set; }

    /// <summary>Seconds from there until he acts by himself.</summary>
    public float DelayAtEnd { get; set; }
    public bool DontResetAnimationOnControlEnd { get; set; }
    public List<SSTimedAnimation> TimedAnimations { get; set; } = [];
}

[Settings]
public sealed class SSTimedAnimation
{
    public SSAnimation Animation { get; set; } = new();
    public float StartAt { get; set; }
}
