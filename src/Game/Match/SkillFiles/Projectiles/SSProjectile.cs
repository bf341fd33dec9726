using System.Numerics;


namespace PawBrawl.Match.SkillFiles;

/// <summary>
/// What flies from a fighter to a place or a target: balls, arrows, dashes that carry the fighter along. Moments of the
/// flight are shares of its way, from 0 to 1, and on to 2 where it comes back. Times are seconds. Copies are used again and
/// again: what changes on the way stands in what runs them.
/// </summary>
public sealed class SSProjectile : TQBehaviour
{
    const float c_DefaultTrajectoryRange = 15;

    /// <summary>At the end of the way out, with its place.</summary>
    public event Action<Vector3>? OnTargetReached;

    /// <summary>Units a second, unless the flight lasts a fixed time.</summary>
    public float Speed { get; set; } = 10;
    public float DurationInsteadOfSpeed { get; set; }

    /// <summary>It ends after so long; 0 for never.</summary>
    public float Timeout { get; set; }
    public SSTransportShooter TransportShooter { get; set; } = new();
    public SSTrajectory Trajectory { get; set; } = new();

    /// <summary>What a hit does.</summary>
    public List<SSEffect> Effects { get; set; } = [];
    public SSSuperChargeInitiator SuperChargeInitiator { get; set; } = new();

    /// <summary>Heard where it starts.</summary>
    public SoundEvent[] SFX { get; set; } = [];

    /// <summary>Heard where it ends without having met anybody.</summary>
    public SoundEvent[] MissSFX { get; set; } = [];
    public List<SSProjectileInvocation> Invocations { get; set; } = [];
    public SSInterceptable Interceptable { get; set; } = new();
    public SSShotMultiple ShotMultiple { get; set; } = new();
    public SSProjectileEffectApplication EffectApplication { get; set; } = new();
    public SSFXOnTarget FXOnTarget { get; set; } = new();
    public float CameraShakeIntensity { get; set; }

    /// <summary>Ends the shooter's entry skill with the flight.</summary>
    public bool StopEntrySkillAtEnd { get; set; }

    /// <summary>What this is a copy of, and what it does.</summary>
    internal SSProjectile? Template { get; set; }
    internal IRunningSkill? Running { get; set; }

    /// <summary>How far it goes without a target.</summary>
    public float GetRange() => Trajectory.Range > 0 ? Trajectory.Range : c_DefaultTrajectoryRange;

    /// <summary>Where it starts beside its target; none for one that leaves from the shooter.</summary>
    public Vector3? GetFromOffsetPosition() => Trajectory.FromTargetPosition ? Trajectory.TargetOffsetPosition : null;

    internal void FireTargetReached(Vector3 position) => OnTargetReached?.Invoke(position);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Running?.Update();
    }

    /// <summary>Also when its scene goes.</summary>
    protected override void OnDisabled()
    {
        base.OnDisabled();
        Running?.Clear();
        (Running, OnTargetReached) = (null, null);
    }
}

[Settings]
public sealed class SSProjectileEffectApplication
{
    /// <summary>Only what it meets on its way is hit, not what it was aimed at.</summary>
    public bool NoEffectOnReached { get; set; }
}

/// <summary>What is shown where it will land.</summary>
[Settings]
public sealed class SSFXOnTarget
{
    public SceneObject? FXPrefab { get; set; }
    public float StartTime { get; set; }

    /// <summary>When it goes; 0 for never.</summary>
    public float LifeTime { get; set; }

    /// <summary>Moves along with the target.</summary>
    public bool Parented { get; set; }

    /// <summary>Turned along the flight.</summary>
    public bool Forwarded { get; set; }
}
