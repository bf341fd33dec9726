using System.Numerics;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.SkillFiles;

/// <summary>What a shot leaves behind on its way.</summary>
[Settings]
public sealed class SSProjectileInvocation
{
    public string Name { get; set; } = "";
    public float SpawnTime { get; set; }

    /// <summary>Seconds from then on.</summary>
    public float LaunchDelay { get; set; }
    public SSProjectileInvocationPosition Position { get; set; } = new();
    public SelectorESpell Spell { get; set; } = new();
    public SelectorESpecialUnit UnitSpecial { get; set; } = new();
}

/// <summary>Where that happens: at the target, along the way, or else where the shot is.</summary>
[Settings]
public sealed class SSProjectileInvocationPosition
{
    public bool OnCurrentPosition { get; set; }
    public bool OnTarget { get; set; }
    public bool OnTrajectory { get; set; }

    /// <summary>Units from the start, and to the side.</summary>
    public float TrajectoryForwardFactor { get; set; }
    public float TrajectoryLateralDistance { get; set; }

    public Vector3 GetPosition(SceneObject projectile, SceneObject? target, Vector3 origin, Vector3 targetPosition)
    {
        if (OnTarget) return target != null ? target.Position : targetPosition;
        if (!OnTrajectory || origin == targetPosition) return projectile.Position;
        var way = (targetPosition - origin).NormalizedSafe();
        return origin + way * TrajectoryForwardFactor + SSTrajectory.ToTheSide(way) * TrajectoryLateralDistance;
    }
}
