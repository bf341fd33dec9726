using PawBrawl.Match.Rules;

namespace PawBrawl.Match.SkillFiles;

/// <summary>A control that a skill brings.</summary>
[Settings]
public sealed record SSControl
{
    public EFighterSpecialState Type { get; set; } = EFighterSpecialState.None;

    /// <summary>Seconds; for knock-backs units.</summary>
    public float Value { get; set; }
}
