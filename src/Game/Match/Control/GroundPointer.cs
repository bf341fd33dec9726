using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Control;

static class GroundPointer
{
    /// <summary>Where a point of the picture meets the ground on which the avatar stands; none above the horizon.</summary>
    public static Vector3? At(VoduzNetworker avatar, Vector2 pixel)
    {
        if (Visuals.Current.MainCamera is not { } camera) return null;
        var (origin, direction) = camera.ScreenToRay(pixel);
        return direction.Y < 0 ? origin + direction * ((avatar.Object.Position.Y - origin.Y) / direction.Y) : null;
    }
}
