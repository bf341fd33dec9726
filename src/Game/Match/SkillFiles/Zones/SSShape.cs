using System.Numerics;

namespace PawBrawl.Match.SkillFiles;

/// <summary>
/// Part of a ring on the ground: a circle, a ring, a cone, pushed forward or stretched towards a square. Heights count only
/// when they differ by more than 20.
/// </summary>
[Settings]
public sealed class SSShape
{
    const float c_AquisitionTolerence = 2, c_MaxYDistance = 20, c_Hollow = 0.01f;

    public float Radius { get; set; }

    /// <summary>Degrees; 0 and 360 are a whole circle.</summary>
    public float Angle { get; set; }

    /// <summary>Cut out of the middle.</summary>
    public float RadiusExcluder { get; set; }

    /// <summary>A length by which a sector is drawn out; whole circles ignore it.</summary>
    public float SquareIt { get; set; }

    /// <summary>How far ahead it begins.</summary>
    public float Forward { get; set; }

    /// <summary>Degrees beside the forward direction.</summary>
    public float Rotate { get; set; }

    /// <summary>Radius of a circle around the zone's place that holds the shape for sure.</summary>
    public float GetCircleBoxRadius() => Math.Abs(Radius + Forward) + c_AquisitionTolerence;

    public ZoneResult GetResult(Vector3 position, Vector3 forward)
    {
        float opening = Angle * Angles.ToRadians;
        if (Angle == 0 || opening > MathF.Tau) opening = MathF.Tau;
        float rotate = MathF.PI / 2 - MathF.Atan2(forward.Z, forward.X) + Rotate * Angles.ToRadians;
        var (sin, cos) = MathF.SinCos(rotate);
        var axis = new Vector3(sin, 0, cos);
        bool isFull = Angle is 0 or 360;
        float square = isFull ? 0 : Math.Abs(SquareIt), outer = Math.Abs(Radius), inner = Math.Min(Math.Abs(RadiusExcluder), outer);
        if (square > 0)
        {
            outer += square;
            opening *= 1 - MathF.Log(square) / MathF.Log(outer * MathF.PI / 2);
            position -= axis * square;
            inner = (inner == 0 ? c_Hollow : inner) + square;
        }
        var origin = position + axis * Forward;
        return new ZoneResult(origin, opening, outer, inner, rotate, axis, isFull && inner <= c_Hollow ? origin : origin + axis * (inner + (outer - inner) / 2));
    }

    public bool IsInside(Vector3 position, Vector3 forward, Vector3 tested)
    {
        if (Math.Abs(position.Y - tested.Y) > c_MaxYDistance) return false;
        var zone = GetResult(position, forward);
        var way = (tested - zone.Origin).NoY();
        float distance = way.Length();
        if (distance > zone.RadiusMax || distance < zone.RadiusMin) return false;
        if (zone.Angle is <= 0 or >= MathF.Tau || distance < 1e-5f) return true;
        return MathF.Acos(Math.Clamp(Vector3.Dot(way / distance, zone.Forward), -1, 1)) <= zone.Angle / 2;
    }

    /// <summary>Near enough to turn towards.</summary>
    public bool IsInsideAquisition(Vector3 position, Vector3 tested) =>
        Math.Abs(position.Y - tested.Y) <= c_MaxYDistance && (tested - position).XZ().Length() <= GetCircleBoxRadius();
}
