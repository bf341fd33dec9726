using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Devices;

/// <summary>From the picture to the ground of the arena.</summary>
static class GroundPointer
{
    /// <summary>Up on the screen is away from the camera, wherever that looks.</summary>
    public static Vector2 Turn(Vector2 onScreen)
    {
        if (Visuals.Current.MainCamera is not { } camera) return onScreen;
        var forward = camera.Object.Forward.XZ().NormalizedSafe();
        return forward * onScreen.Y + new Vector2(-forward.Y, forward.X) * onScreen.X;
    }

    /// <summary>Where a point of the picture meets the ground on which the avatar stands; none above the horizon.</summary>
    public static Vector3? At(VoduzNetworker avatar, Vector2 pixel)
    {
        if (Visuals.Current.MainCamera is not { } camera) return null;
        var (origin, direction) = camera.ScreenToRay(pixel);
        return direction.Y < 0 ? origin + direction * ((avatar.Object.Position.Y - origin.Y) / direction.Y) : null;
    }
}
