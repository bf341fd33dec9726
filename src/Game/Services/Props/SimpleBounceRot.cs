using System.Numerics;

namespace PawBrawl.Services.Props;

/// <summary>Turns to and fro about the upright. No other turn of its object lasts. Waits for its first user.</summary>
public sealed class SimpleBounceRot : Component
{
    const float c_Degrees = 10;

    public float RotSpeed { get; set; } = 2;
    public float TimeAdjust { get; set; } = 1;

    protected override void OnUpdate()
    {
        var degrees = MathF.Sin((float)(World.Clock.Time * TimeAdjust)) * RotSpeed * c_Degrees;
        Object.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, float.DegreesToRadians(degrees));
    }
}
