using PawBrawl.Match.Rules;

namespace PawBrawl.Match.SkillFiles;

/// <summary>What a skill puts into the arena besides, ahead of the fighter.</summary>
[Settings]
public abstract class SSSpawnAction
{
    public string Name { get; set; } = "";
    public bool OnlyWhenNoTargetsFound { get; set; }
    public float ForwardDistance { get; set; }

    /// <summary>Degrees beside the fighter's own direction.</summary>
    public float Rotation { get; set; }
    public SelectorEProjectile[] ShotProjectile { get; set; } = [];
    public SelectorESpecialUnit[] SpawnUnit { get; set; } = [];
    public SelectorESpell[] SpawnSpell { get; set; } = [];
}

[Settings]
public sealed class SSAttackAction : SSSpawnAction;

[Settings]
public sealed class SSSpellAction : SSSpawnAction;
