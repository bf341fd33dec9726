using System.Numerics;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Networked;
using PawBrawl.Match.Rules;
using PawBrawl.Match.Stage;
using PawBrawl.Match.Walking;

namespace PawBrawl.Match.Skills;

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

    /// <summary>For the host.</summary>
    /// <param name="from">The distance counts from here, in the owner's direction.</param>
    /// <param name="target">Whom its spells look at; without one they reach whoever stands there.</param>
    /// <param name="atOnce">Its spells act now instead of in the next frame, when a push has carried away whom they are meant for.</param>
    public void Spawn(UnitNetworker owner, Vector3 from, EntityNetworker? target, bool foundTargets, EDamageSource source, bool atOnce = false)
    {
        if (OnlyWhenNoTargetsFound && foundTargets) return;
        var direction = Vector3.Transform(owner.Object.Forward, Angles.ToRotation(0, Rotation, 0));
        var point = Cast.OntoSurface(from + direction * ForwardDistance, AWMask.FlyOver);
        foreach (var unit in SpawnUnit) UnitSpecialManager.SpawnUnit(owner, unit, point, null);
        foreach (var spell in SpawnSpell)
            if (SkillSystemManager.ActionSpell(source, spell, point, owner, target, 0) is { } cast && atOnce) cast.Act();
        foreach (var shot in ShotProjectile)
            if (shot.Value != EProjectile.None) SkillSystemManager.ActionProjectile(shot, owner, point, source);
    }
}

[Settings]
public sealed class SSAttackAction : SSSpawnAction;

[Settings]
public sealed class SSSpellAction : SSSpawnAction;
