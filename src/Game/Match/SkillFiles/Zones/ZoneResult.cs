using System.Numerics;

namespace PawBrawl.Match.SkillFiles;

/// <summary>A shape laid into the world.</summary>
/// <param name="Origin">Tip of the sector.</param>
/// <param name="Angle">Opening in radians.</param>
/// <param name="Rotate">The axis, measured from +z to +x.</param>
/// <param name="Forward">The axis as a direction.</param>
/// <param name="Center">Middle of the ring on the axis.</param>
public readonly record struct ZoneResult(Vector3 Origin, float Angle, float RadiusMax, float RadiusMin, float Rotate, Vector3 Forward, Vector3 Center);
