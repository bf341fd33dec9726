using PawBrawl.Engine.Interface.Drawing;

namespace PawBrawl.Engine.Interface;

/// <summary>A ring around the middle of its area whose size and width the game moves.</summary>
public sealed class Ring : Graphic
{
    /// <summary>Units: widths in between would each need a look of their own.</summary>
    const float c_WidthStep = 0.5f;

    BoxLook m_Look = new();

    /// <summary>Where it ends outwards: 1 touches the area's nearest edge.</summary>
    public float Ratio { get; set { field = value; Redraw(); } } = 1;

    /// <summary>From there inwards, in the same measure.</summary>
    public float Thickness { get; set { field = value; Redraw(); } } = 0.05f;

    /// <summary>Units of a dark line on both sides.</summary>
    public float Outline { get; set { field = value; Redraw(); } }

    protected internal override void Paint(Painter painter)
    {
        var area = Area.Rect;
        float reach = MathF.Min(area.Width, area.Height) / 2, radius = reach * Ratio, width = MathF.Min(reach * Thickness, radius);
        if (width <= 0) return;
        if (Outline > 0) Circle(radius + Outline, width + 2 * Outline, (painter.Theme.Find("ink") ?? Color.Black) * new Color(1, 1, 1, Color.A));
        Circle(radius, width, Color);

        void Circle(float outer, float wide, Color color)
        {
            wide = MathF.Max(c_WidthStep, MathF.Round(MathF.Min(wide, outer) / c_WidthStep) * c_WidthStep);
            if (m_Look.RingWidth != wide) m_Look = new BoxLook { RingWidth = wide };
            painter.Box(new Rect(area.Center.X - outer, area.Center.Y - outer, 2 * outer, 2 * outer), m_Look, color);
        }
    }
}
