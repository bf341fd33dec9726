using PawBrawl.Match.Skills.Charges;

namespace PawBrawl.Match.Skills.Projectiles;

/// <summary>
/// What flies from a fighter to a place or a target: balls, arrows, dashes that carry the fighter along. Moments of the
/// flight are shares of its way, from 0 to 1, and on to 2 where it comes back. Times are seconds. Copies are used again and
/// again: what changes on the way stands in their <see cref="Flight"/>.
/// </summary>
public sealed partial class SSProjectile : TQBehaviour
{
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
