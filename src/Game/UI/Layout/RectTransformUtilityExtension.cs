using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Whether a rectangle of a canvas over the screen can be seen. Waits for its first user.</summary>
public static class RectTransformUtilityExtension
{
    /// <summary>The place of one rectangle, measured in another.</summary>
    public static Vector2 SwitchToRectTransform(this Area from, Area to)
    {
        var local = to.Object.ToLocal(from.Object.Position);
        return new(local.X, local.Y);
    }

    public static int CountCornersVisibleFrom(this Area rect)
    {
        var screen = World.Get<UserInterface>().ScreenSize;
        return rect.WorldCorners().Count(c => c.X >= 0 && c.X < screen.X && c.Y >= 0 && c.Y < screen.Y);
    }

    public static bool IsFullyVisibleFrom(this Area rect) => rect.Object.ActiveInHierarchy && rect.CountCornersVisibleFrom() == 4;
    public static bool IsVisibleFrom(this Area rect) => rect.Object.ActiveInHierarchy && rect.CountCornersVisibleFrom() > 0;
}
