using System.Numerics;

namespace PawBrawl.Engine.Interface;

/// <summary>Sizes that follow the contents.</summary>
public sealed partial class Area
{
    /// <summary>The size it asks for in a stack: its own, or that of its contents on the sides that follow them.</summary>
    internal Vector2 Measure(float width)
    {
        if (Natural == ENatural.None) return Wanted;
        if ((Natural & ENatural.Width) == 0) width = Wanted.X;
        var size = ContentSize(width);
        return new((Natural & ENatural.Width) != 0 ? size.X : Wanted.X, (Natural & ENatural.Height) != 0 ? size.Y : Wanted.Y);
    }

    /// <summary>Whether a change inside may change its own size.</summary>
    internal bool FollowsContents => (Natural & ENatural.Width) != 0 && !StretchesWidth || (Natural & ENatural.Height) != 0 && !StretchesHeight;

    Vector2 ContentSize(float width)
    {
        if ((object?)Stack != null) return Vector2.Max(Stack.NaturalSize(width), Smallest);
        var size = Vector2.Max(Graphic.Live()?.NaturalSize(width) ?? Vector2.Zero, Smallest);
        // What is stretched inside of it needs its own room and the distances to the edges.
        foreach (var child in Object.Children)
        {
            if (!child.Active || child.Get<Area>() is not { OutOfLayout: false } area || !area.StretchesWidth && !area.StretchesHeight) continue;
            var inner = area.Measure(width + area.m_SizeDelta.X) - area.m_SizeDelta;
            size = Vector2.Max(size, new(area.StretchesWidth ? inner.X : 0, area.StretchesHeight ? inner.Y : 0));
        }
        return size;
    }

    internal bool NeedsLayout;

    /// <summary>Takes the size of the contents, puts the children of a stack in their places and goes on with those that need it.</summary>
    internal void Settle()
    {
        NeedsLayout = false;
        if (FollowsContents && !IsInStack)
        {
            float width = StretchesWidth || (Natural & ENatural.Width) == 0 ? Width : float.PositiveInfinity;
            var size = ContentSize(width);
            TakeNaturalSize(new(
                (Natural & ENatural.Width) != 0 && !StretchesWidth ? size.X : m_SizeDelta.X,
                (Natural & ENatural.Height) != 0 && !StretchesHeight ? size.Y : m_SizeDelta.Y));
        }
        Stack.Live()?.Arrange(this);
        for (int i = 0; i < Object.Children.Count; i++)
            if (Object.Children[i].Get<Area>() is { NeedsLayout: true } child && child.Object.Active) child.Settle();
    }

    internal bool IsInStack => !OutOfLayout && Parent.Live()?.Stack != null;
}
