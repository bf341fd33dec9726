using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Match.SkillFiles;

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

    /// <param name="ratio">0 to 1 on the way out, on to 2 on the way back.</param>
    /// <param name="start">Where that way began, or where it ends when it leads back.</param>
    /// <param name="origin">Where the way out began: it says which side is which.</param>
    public Vector3 GetPosition(float ratio, bool isBack, Vector3 start, Vector3 origin, Vector3 target)
    {
        float t = ratio < 1 ? ratio : 2 - ratio;
        if (isBack && Boomerang.UseReturnForward) t = 1 - Boomerang.ForwardCurve.At(1 - t);
        else if (UseForward) t = ForwardCurve.At(t);
        var position = Vector3.Lerp(start, target, Math.Clamp(t, 0, 1));
        if (isBack && Boomerang.UseReturnVertical) position.Y += Boomerang.ReturnVerticalCurve.At(1 - t);
        else if (UseVertical) position.Y += VerticalCurve.At(t);
        var side = ToTheSide((target - origin).NoY().NormalizedSafe());
        if (isBack && Boomerang.UseReturnLateral) return position + side * Boomerang.ReturnLateralCurve.At(1 - t);
        return UseLateral ? position + side * (ratio > 1 ? -LateralCurve.At(t) : LateralCurve.At(t)) : position;
    }

    /// <summary>Turned by -90 degrees.</summary>
    internal static Vector3 ToTheSide(Vector3 way) => new(-way.Z, way.Y, way.X);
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
