namespace PawBrawl.Match.Fighters.SkillSystem;

/// <summary>What an attack puts into the arena besides.</summary>
[Settings]
public sealed class SSAttackAction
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
