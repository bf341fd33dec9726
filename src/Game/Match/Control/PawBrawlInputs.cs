using System.Numerics;
using PawBrawl.Netplay;

namespace PawBrawl.Match.Control;

/// <summary>Where a player steers his avatar during one tick: a direction on the ground, 1 is full speed.</summary>
[NetworkInput]
public readonly record struct PawBrawlInputs(Vector2 Direction) : INetworkInput<PawBrawlInputs>
{
    /// <summary>Finer than a stick, and two bytes for a packet.</summary>
    const float c_Steps = 127;

    public uint Pack() => Pack(Direction.X) | Pack(Direction.Y) << 8;

    /// <summary>Never longer than 1, whatever was sent.</summary>
    public static PawBrawlInputs Unpack(uint packed)
    {
        var direction = new Vector2((sbyte)packed, (sbyte)(packed >> 8)) / c_Steps;
        return new PawBrawlInputs(direction.LengthSquared() > 1 ? Vector2.Normalize(direction) : direction);
    }

    static uint Pack(float part) => (byte)(sbyte)MathF.Round(Math.Clamp(part, -1, 1) * c_Steps);
}
