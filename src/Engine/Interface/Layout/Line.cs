using System.Numerics;

namespace PawBrawl.Engine.Interface.Layout;

/// <summary>Children one after the other. Across, those without a length of their own fill the room.</summary>
public abstract class Line : Stack
{
    /// <summary>Shares what is left over among all, also those that do not ask to grow.</summary>
    public bool Spread { get; set { field = value; Changed(); } }

    /// <summary>Keeps children without a length of their own as small as their contents.</summary>
    public bool Hug { get; set { field = value; Changed(); } }

    protected abstract bool IsRow { get; }

    internal override Vector2 NaturalSize(float width)
    {
        Collect();
        float along = Gap * Math.Max(0, Items.Count - 1), across = 0;
        Span<Vector2> sizes = Items.Count <= 64 ? stackalloc Vector2[Items.Count] : new Vector2[Items.Count];
        Share(sizes, width - Sides, float.PositiveInfinity);
        foreach (var size in sizes)
        {
            along += IsRow ? size.X : size.Y;
            across = MathF.Max(across, IsRow ? size.Y : size.X);
        }
        return (IsRow ? new Vector2(along, across) : new Vector2(across, along)) + new Vector2(Sides, Ends);
    }

    internal override void Arrange(Area area)
    {
        Collect();
        if (Items.Count == 0) return;
        var room = new Vector2(area.Width - Sides, area.Height - Ends);
        float width = IsRow ? room.Y : room.X;
        Span<Vector2> sizes = Items.Count <= 64 ? stackalloc Vector2[Items.Count] : new Vector2[Items.Count];
        float spare = Share(sizes, room.X, room.Y);
        float at = IsRow ? Padding.X + spare * Align.X : area.Height - Padding.Y - spare * (1 - Align.Y);
        for (int i = 0; i < sizes.Length; i++)
        {
            var item = Items[i];
            if (!Hug && (item.Natural & (IsRow ? ENatural.Height : ENatural.Width)) != 0) Across(ref sizes[i]) = width;
            if (!IsRow) at -= sizes[i].Y;
            var corner = IsRow ? new Vector2(at, Padding.W + (width - sizes[i].Y) * Align.Y) : new Vector2(Padding.X + (width - sizes[i].X) * Align.X, at);
            item.PutAt(corner, sizes[i]);
            at += IsRow ? sizes[i].X + Gap : -Gap;
        }
    }

    /// <summary>Measures the children and gives those that grow their part of the room. Returns what is left over.</summary>
    float Share(Span<Vector2> sizes, float width, float height)
    {
        float length = IsRow ? width : height, used = Gap * (Items.Count - 1), grow = 0;
        for (int i = 0; i < sizes.Length; i++)
        {
            sizes[i] = Items[i].Measure(width);
            used += Along(ref sizes[i]);
            grow += Items[i].Grow;
        }
        if (!float.IsFinite(length)) return 0;
        float spare = length - used;
        if (spare < 0 && grow <= 0 && IsRow) return Shrink(sizes, spare);
        if (grow <= 0 && (!Spread || spare <= 0)) return spare;
        for (int i = 0; i < sizes.Length; i++)
        {
            float more = grow > 0 ? spare * Items[i].Grow / grow : spare / sizes.Length;
            if (more == 0) continue;
            float shared = MathF.Max(0, Along(ref sizes[i]) + more);
            // Words that got another width may need another height.
            if (IsRow) sizes[i].Y = Items[i].Measure(shared).Y;
            Along(ref sizes[i]) = shared;
        }
        return 0;
    }

    /// <summary>Words that may be cut or shrunk give way when a row is too short.</summary>
    float Shrink(Span<Vector2> sizes, float spare)
    {
        float able = 0;
        for (int i = 0; i < sizes.Length; i++)
            if (Items[i].Graphic is Text { Fit: not ETextFit.Overflow }) able += sizes[i].X;
        if (able <= 0) return spare;
        for (int i = 0; i < sizes.Length; i++)
            if (Items[i].Graphic is Text { Fit: not ETextFit.Overflow }) sizes[i].X = MathF.Max(0, sizes[i].X + spare * sizes[i].X / able);
        return 0;
    }

    ref float Along(ref Vector2 size) => ref IsRow ? ref size.X : ref size.Y;
    ref float Across(ref Vector2 size) => ref IsRow ? ref size.Y : ref size.X;
}

/// <summary>Children side by side, from the left.</summary>
public sealed class Row : Line
{
    protected override bool IsRow => true;
}

/// <summary>Children below each other, from the top.</summary>
public sealed class Column : Line
{
    protected override bool IsRow => false;
}
