using System.Collections;
using System.Numerics;
using PawBrawl.Engine.Interface;
using Stack = PawBrawl.Engine.Interface.Layout.Stack;

namespace PawBrawl.UI.Layout;

/// <summary>Scrolls lists until an item in them can be seen.</summary>
public static class ScrollUtilityExtension
{
    /// <summary>Where the contents have to be for that; where they are if it is seen already.</summary>
    public static Vector2 GetSnapedAnchoredPosition(this ScrollView scrollRect, Area target)
    {
        var content = scrollRect.Content!;
        content.LayoutNow();
        var position = content.AnchoredPosition;
        var padding = content.Object.Get<Stack>()?.Padding ?? default;
        var view = scrollRect.Get<Area>()!.Rect;
        var item = target.WorldRect();
        Vector2 min = ToView(item.Min), max = ToView(item.Max);
        if (scrollRect.Vertical) position.Y += Math.Min(0, view.Top - padding.Y - max.Y);
        if (scrollRect.Vertical) position.Y += Math.Max(0, view.Y + padding.W - min.Y);
        if (scrollRect.Horizontal) position.X += Math.Min(0, view.Right - padding.Z - max.X);
        if (scrollRect.Horizontal) position.X += Math.Max(0, view.X + padding.X - min.X);
        return position;

        Vector2 ToView(Vector2 world) => scrollRect.Object.ToLocal(new(world, scrollRect.Object.Position.Z)).XY();
    }

    public static void SnapTo(this ScrollView scrollRect, Area target) => Place(scrollRect, scrollRect.GetSnapedAnchoredPosition(target));

    /// <param name="snapSpeed">Units a second.</param>
    public static void SnapTo(this ScrollView scrollRect, Area target, float snapSpeed, Action? done) => CoroutineManager.StartCoroutine(Glide(scrollRect, target, snapSpeed), done);

    static IEnumerator Glide(ScrollView scrollRect, Area target, float speed)
    {
        Vector2 from = scrollRect.Content!.AnchoredPosition, to = scrollRect.GetSnapedAnchoredPosition(target);
        float duration = Vector2.Distance(from, to) / speed;
        for (float time = 0; time < duration; time += World.Clock.Delta)
        {
            yield return null;
            if (scrollRect == null) yield break;
            Place(scrollRect, Vector2.Lerp(from, to, Math.Min(1, (time + World.Clock.Delta) / duration)));
        }
        Place(scrollRect, to);
    }

    /// <summary>The list itself keeps its contents in place, so it is told how far they have been scrolled.</summary>
    static void Place(ScrollView scrollRect, Vector2 position)
    {
        var (content, view) = (scrollRect.Content!, scrollRect.Get<Area>()!);
        float hiddenX = content.Width - view.Width, hiddenY = content.Height - view.Height;
        float x = hiddenX > 0 ? (content.Width * content.Pivot.X - position.X) / hiddenX : 0;
        float y = hiddenY > 0 ? 1 - (position.Y + content.Height * (1 - content.Pivot.Y)) / hiddenY : 1;
        scrollRect.NormalizedPosition = new(x, y);
    }
}
