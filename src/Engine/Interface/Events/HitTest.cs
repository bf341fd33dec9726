/*
 * Goes through the canvases from last to first and, inside them, through children from last to
 * first and before their parent, so the first hit is the uppermost. Find turns the pixel into a
 * point for the canvas, IsReachable applies the masks and groups above it, and Walk goes down the
 * tree. When a list is given, Walk adds hits to it and returns null, which keeps the search going.
 */
using System.Numerics;

namespace PawBrawl.Engine.Interface.Events;

/// <summary>Finds what lies under a point of the screen.</summary>
static class HitTest
{
    /// <param name="all">Collects everything, the uppermost first; the search ends with the first hit otherwise.</param>
    public static SceneObject? Find(UserInterface ui, Vector2 pixel, List<SceneObject>? all = null)
    {
        for (int i = ui.Canvases.Count - 1; i >= 0; i--)
        {
            var canvas = ui.Canvases[i];
            if (!canvas.SortsItself) continue;
            var point = new Vector3(pixel, 0);
            if (canvas.Root.Kind == ECanvas.World && !ui.ToWorldCanvas(canvas.Root, pixel, out point)) continue;
            if (!IsReachable(canvas.Object, point, out bool blocks)) continue;
            if (Walk(canvas.Object, point, blocks, true, all) is { } hit && all == null) return hit;
        }
        return all?.FirstOrDefault();
    }

    static SceneObject? Walk(SceneObject o, Vector3 point, bool blocks, bool isTop, List<SceneObject>? all)
    {
        if (!o.Active) return null;
        var area = o.Get<Area>();
        if (area == null) return WalkChildren(o, point, blocks, all);
        // A nested canvas that sorts itself gets its own turn in Find, so it is passed over here.
        if (!isTop && area.OwnCanvas is { SortsItself: true }) return null;
        if (area.Group is { } group) blocks = (blocks || group.IgnoresParents) && group.BlocksRays;
        bool needsPlace = area.Mask != null || blocks && area.Graphic is { MayCatch: true };
        var at = needsPlace ? ToLocal(o, point) : default;
        bool isInside = needsPlace && area.Rect.Contains(at);
        // A mask shuts out children when the point is outside it. Blocking being off does not end
        // the descent, since a group further down may ignore its parents.
        if ((area.Mask == null || isInside) && WalkChildren(o, point, blocks, all) is { } below) return below;
        if (!blocks || !isInside || area.Graphic is not { Enabled: true } graphic || !graphic.Catches(at)) return null;
        all?.Add(o);
        return all == null ? o : null;
    }

    static SceneObject? WalkChildren(SceneObject o, Vector3 point, bool blocks, List<SceneObject>? all)
    {
        for (int i = o.Children.Count - 1; i >= 0; i--)
            if (Walk(o.Children[i], point, blocks, false, all) is { } hit) return hit;
        return null;
    }

    /// <summary>Masks and groups above a canvas that is drawn in an order of its own.</summary>
    static bool IsReachable(SceneObject o, Vector3 point, out bool blocks)
    {
        blocks = true;
        bool counts = true;
        for (var p = o.Parent; p != null; p = p.Parent)
        {
            if (p.Get<Area>() is not { } area) continue;
            // Past a group that ignores its parents, the groups further up no longer count, but
            // masks still do.
            if (counts && area.Group is { } group) (blocks, counts) = (blocks && group.BlocksRays, !group.IgnoresParents);
            if (area.Mask != null && !area.Rect.Contains(ToLocal(p, point))) return false;
        }
        return true;
    }

    static Vector2 ToLocal(SceneObject o, Vector3 point)
    {
        var m = o.WorldMatrix;
        if (point.Z != 0 || m.M43 != 0 || m.M13 != 0 || m.M23 != 0) return o.ToLocal(point) is var p ? new(p.X, p.Y) : default;
        float across = m.M11 * m.M22 - m.M12 * m.M21;
        if (MathF.Abs(across) < 1e-9f) return new(float.NaN);
        float x = point.X - m.M41, y = point.Y - m.M42;
        // Takes off the shift, then inverts the 2x2 part: with scale 2 and M41 at 100, a point at
        // x 110 gives 10 * 2 / 4 = 5.
        return new((x * m.M22 - y * m.M21) / across, (y * m.M11 - x * m.M12) / across);
    }
}
