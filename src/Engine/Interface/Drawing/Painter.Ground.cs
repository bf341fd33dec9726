using System.Numerics;

namespace PawBrawl.Engine.Interface.Drawing;

/// <summary>What stands around the object being painted: the part of the canvas that shows, the box below, the control.</summary>
public sealed partial class Painter
{
    /// <param name="Part">Canvas units.</param>
    /// <param name="Filled">Of a circle about the centre from the top, below 0 against the clock; 0 for all.</param>
    readonly record struct ClipShape(Rect Part, float Radius, Vector2 Fade, float Filled, Vector2 Centre);

    static ClipShape Everything => new(new Rect(-1e6f, -1e6f, 2e6f, 2e6f), 0, default, 0, default);

    /// <summary>The row of what limits all that is painted now, below 0 for nothing.</summary>
    internal int Clip { get; set; } = -1;

    internal Rect Shown => Clip < 0 ? Everything.Part : ShapeOf(Clip).Part;

    internal void ClipTo(Rect rect, float radius, Vector2 fade)
    {
        var outer = Clip < 0 ? Everything : ShapeOf(Clip);
        var part = OnCanvas(rect);
        var both = part.Intersect(outer.Part);
        Use(outer with { Part = both, Radius = both == part ? radius * ScaleOf(m_Place) : 0, Fade = fade * ScaleOf(m_Place) });
    }

    /// <summary>Shows only a part of what is painted next.</summary>
    internal void ClipFill(Rect rect, EFill fill, float amount)
    {
        var outer = Clip < 0 ? Everything : ShapeOf(Clip);
        if (fill is EFill.Clockwise or EFill.Counterclockwise)
        {
            // Exactly 0 and exactly 1 are the same angle, so a full circle would look like none.
            amount = Math.Clamp(amount, 0.0001f, 0.9999f);
            Use(outer with { Filled = fill == EFill.Clockwise ? amount : -amount, Centre = Vector2.Transform(rect.Center, m_Place) });
            return;
        }
        var part = fill switch
        {
            EFill.Right => rect with { Width = rect.Width * amount },
            EFill.Left => rect with { X = rect.Right - rect.Width * amount, Width = rect.Width * amount },
            EFill.Up => rect with { Height = rect.Height * amount },
            _ => rect with { Y = rect.Top - rect.Height * amount, Height = rect.Height * amount },
        };
        // Outlines reach over the edges that are not cut.
        const float c_Reach = 20;
        part = fill switch
        {
            EFill.Right => new Rect(part.X - c_Reach, part.Y - c_Reach, part.Width + c_Reach, part.Height + 2 * c_Reach),
            EFill.Left => new Rect(part.X, part.Y - c_Reach, part.Width + c_Reach, part.Height + 2 * c_Reach),
            EFill.Up => new Rect(part.X - c_Reach, part.Y - c_Reach, part.Width + 2 * c_Reach, part.Height + c_Reach),
            _ => new Rect(part.X - c_Reach, part.Y, part.Width + 2 * c_Reach, part.Height + c_Reach),
        };
        Use(outer with { Part = OnCanvas(part).Intersect(outer.Part), Radius = 0 });
    }

    /// <summary>The look an image is painted in; that of a raised control which is switched off is grey.</summary>
    internal BoxLook BoxOf(Image image)
    {
        var look = Theme.Box(image.BoxStyle);
        return look.Raised && Control is { State: EControlState.Disabled, KeepsLook: false } ? Theme.Box("off") : look;
    }

    /// <summary>Of a label in a size upon the box below; without an outline colour it gets none.</summary>
    internal (Color Fill, Color? Outline) LabelColors(float size)
    {
        if (Ground == null) return (Color.White, Theme.Find("ink"));
        return Ground.PlainUpTo >= size ? (Ground.PlainColor, null) : (Ground.LabelColor, Ground.LabelOutline);
    }

    ClipShape ShapeOf(int row)
    {
        var values = m_Rows.Values[(row * RowTable.c_Columns)..];
        return new(Rect.Between(new(values[0].X, values[0].Y), new(values[0].Z, values[0].W)), values[1].X, new(values[1].Y, values[1].Z), values[1].W, new(values[2].X, values[2].Y));
    }

    void Use(in ClipShape shape)
    {
        var row = new Row();
        row[0] = new(shape.Part.X, shape.Part.Y, shape.Part.Right, shape.Part.Top);
        row[1] = new(shape.Radius, shape.Fade.X, shape.Fade.Y, shape.Filled);
        row[2] = new(shape.Centre, 0, 1);
        Clip = m_Rows.Find(row);
    }

    Rect OnCanvas(Rect rect)
    {
        Vector2 a = Vector2.Transform(rect.Min, m_Place), b = Vector2.Transform(rect.Max, m_Place);
        Vector2 c = Vector2.Transform(new Vector2(rect.X, rect.Top), m_Place), d = Vector2.Transform(new Vector2(rect.Right, rect.Y), m_Place);
        return Rect.Between(Vector2.Min(Vector2.Min(a, b), Vector2.Min(c, d)), Vector2.Max(Vector2.Max(a, b), Vector2.Max(c, d)));
    }

    static float ScaleOf(in Matrix3x2 m) => new Vector2(m.M11, m.M12).Length();
}
