using System.Numerics;
using PawBrawl.Engine.Physics;

namespace PawBrawl.Engine.Graphics.Cameras;

/// <summary>
/// On the main camera: bodies in the world hear of pointers too, like objects of the interface, where no interface covers them.
/// </summary>
public sealed class PhysicsRaycaster : Component
{
    /// <summary>The nearest body that the main camera sees there.</summary>
    internal static SceneObject? Find(Vector2 pixel)
    {
        if (World.Loop.TryGet<Visuals>()?.MainCamera is not { } camera || camera.Get<PhysicsRaycaster>() is not { Enabled: true }) return null;
        var (origin, direction) = camera.ScreenToRay(pixel);
        return PhysicsWorld.Current.Ray(origin, direction, camera.Far, camera.CullingMask, out var hit) ? hit.Collider.Object : null;
    }
}
