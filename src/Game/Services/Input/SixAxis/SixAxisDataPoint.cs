using System.Numerics;

namespace PawBrawl.Services.Input.SixAxis;

/// <summary>How a pad moved at one moment, in seconds of the game.</summary>
public readonly record struct SixAxisDataPoint(Vector3 Acceleration, Vector3 AngularVelocity, Quaternion Rotation, float TimeStamp)
{
    /// <summary>Acceleration and turning only.</summary>
    public override string ToString() =>
        FormattableString.Invariant($"{Acceleration.X}, {Acceleration.Y}, {Acceleration.Z}, {AngularVelocity.X}, {AngularVelocity.Y}, {AngularVelocity.Z}");
}
