using System.Numerics;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Engine.Physics;

/// <summary>Lets the rectangle of an interface object be touched by others that are dragged about.</summary>
[Requires(typeof(Area))]
public sealed class AreaCollider : Component
{
    /// <summary>Fills a buffer with those that reach into a circle, first enabled first, and returns how many there are in it.</summary>
    /// <param name="center">In the world, where a canvas over the screen counts pixels.</param>
    public static int Overlap(Vector2 center, float radius, Span<AreaCollider> found)
    {
        int count = 0;
        foreach (var area in PhysicsWorld.Current.Areas)
        {
            if (count == found.Length) break;
            if (area.DistanceTo(center) <= radius) found[count++] = area;
        }
        return count;
    }

    protected override void OnEnabled() => PhysicsWorld.Current.Areas.Add(this);
    protected override void OnDisabled() => PhysicsWorld.Current.Areas.Remove(this);

    float DistanceTo(Vector2 point)
    {
        var rect = Get<Area>()!.Rect;
        var local = Object.ToLocal(new(point, 0));
        var nearest = Object.ToWorld(new(Math.Clamp(local.X, rect.X, rect.Right), Math.Clamp(local.Y, rect.Y, rect.Top), 0));
        return Vector2.Distance(point, new(nearest.X, nearest.Y));
    }
}
