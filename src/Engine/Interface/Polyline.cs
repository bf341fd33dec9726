using System.Numerics;
using PawBrawl.Engine.Interface.Drawing;

namespace PawBrawl.Engine.Interface;

/// <summary>A line through points of its area, with round joints. Places count from the pivot.</summary>
public sealed class Polyline : Graphic
{
    public Polyline() => CatchesPointer = false;

    public List<Vector2> Points { get; set { field = value; Redraw(); } } = [];
    public float Thickness { get; set { field = value; Redraw(); } } = 4;

    /// <summary>At the last point, to fade along the way.</summary>
    public Color? EndColor { get; set { field = value; Redraw(); } }

    /// <summary>A box of the theme that each piece is painted in.</summary>
    public string Style { get; set { field = value; Redraw(); } } = "line";

    protected internal override void Paint(Painter painter)
    {
        var look = painter.Theme.Box(Style);
        var place = painter.Place;
        for (int i = 1; i < Points.Count; i++)
        {
            var way = Points[i] - Points[i - 1];
            painter.Place = Matrix3x2.CreateRotation(MathF.Atan2(way.Y, way.X)) * Matrix3x2.CreateTranslation(Points[i - 1]) * place;
            painter.Box(new Rect(-Thickness / 2, -Thickness / 2, way.Length() + Thickness, Thickness), look, EndColor is { } end ? Color.Lerp(Color, end, (i - 0.5f) / (Points.Count - 1)) : Color);
        }
        painter.Place = place;
    }
}
