using PawBrawl.Match.Rules;

namespace PawBrawl.Match.SkillFiles;

/// <summary>What a skill does to the player of whoever it reaches.</summary>
[Settings]
public sealed class SSPlayerEffect
{
    public string Name { get; set; } = "";
    public SSApplyPlayerEffect Effects { get; set; } = new();
}

[Settings]
public sealed class SSApplyPlayerEffect
{
    public EPlayerEffectProperty Type { get; set; }
    public float Value { get; set; }

    /// <summary>Seconds.</summary>
    public float Duration { get; set; }
}
