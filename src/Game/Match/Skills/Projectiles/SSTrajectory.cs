using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Match.Skills.Projectiles;

/// <summary>The way through the air. Curves run over the flight from 0 to 1.</summary>
[Settings]
public sealed class SSTrajectory
{
    /// <summary>It stays one unit above the ground.</summary>
    public bool HoverTheGround { get; set; }
    public bool DontFollowTarget { get; set; }

    /// <summary>How far a shot without a target goes.</summary>
    public float Range { get; set; }

    /// <summary>It starts at this distance from its target instead of at the shooter.</summary>
    public bool FromTargetPosition { get; set; }
    public Vector3 TargetOffsetPosition { get; set; }
    public float StopAtDistance { get; set; }

    /// <summary>A target that moves farther than this is lost; 0 for the usual distance.</summary>
    public float DodgeAcceptedDistance { get; set; }

    /// <summary>Sideways, up, and how far along it is.</summary>
    public bool UseLateral { get; set; }
    public Curve LateralCurve { get; set; }
    public bool UseVertical { get; set; }
    public Curve VerticalCurve { get; set; }
    public bool UseForward { get; set; }
    public Curve ForwardCurve { get; set; }
    public SSTrajectoryBoomerang Boomerang { get; set; } = new();
    public List<SSTrajectoryWaitEvent> WaitEvents { get; set; } = [];
}

/// <summary>The way back.</summary>
[Settings]
public sealed class SSTrajectoryBoomerang
{
    public bool Activated { get; set; }

    /// <summary>To where it started, not to where the shooter is by now.</summary>
    public bool ReturnToOrigin { get; set; }
    public bool SameReturnTime { get; set; }
    public bool NoTransportOnReturn { get; set; }
    public bool UseReturnForward { get; set; }
    public Curve ForwardCurve { get; set; }
    public bool UseReturnLateral { get; set; }
    public Curve ReturnLateralCurve { get; set; }
    public bool UseReturnVertical { get; set; }
    public Curve ReturnVerticalCurve { get; set; }
}

/// <summary>It stands still for some seconds.</summary>
[Settings]
public sealed class SSTrajectoryWaitEvent
{
    public float StartAt { get; set; }
    public float Duration { get; set; }
}
