/*
 * Fills the draw list of one canvas by walking its objects depth first, each before its children,
 * so that later ones lie on top. Paint empties the list, works out the way from world to canvas
 * and the opacity from above, walks, and closes the last step. The painter carries what holds for
 * a branch, such as opacity, clip and ground; Walk changes it on the way down and puts it back
 * after the children.
 */
using System.Numerics;

namespace PawBrawl.Engine.Interface.Drawing;

/// <summary>Walks through a canvas from back to front and has everything on it painted.</summary>
sealed class CanvasPainter
{
    /// <summary>Red, green and blue differ by less in all.</summary>
    const float c_Alike = 0.3f;

    readonly UserInterface m_Interface;
    readonly DrawList m_List;
    readonly Canvas m_Canvas;
    readonly Painter m_Painter;
    Matrix4x4 m_ToCanvas;
    /// <summary>
    /// True while a fade is open in the list; only the call of Walk that opened it closes it.
    /// </summary>
    bool m_IsFading;

    public CanvasPainter(UserInterface ui, DrawList list, Canvas canvas)
    {
        (m_Interface, m_List, m_Canvas) = (ui, list, canvas);
        m_Painter = new Painter(list, ui.Atlas, ui.Rows, ui.Theme, ui.Faces) { Canvas = canvas.Root.Area.Rect };
    }

    /// <summary>Returns whether something was not ready.</summary>
    public bool Paint()
    {
        m_List.Begin();
        Matrix4x4.Invert(m_Canvas.Root.Object.WorldMatrix, out m_ToCanvas);
        // Walk starts at the canvas's own object, so groups above it have to be counted in here.
        m_Painter.Opacity = OpacityAround(m_Canvas.Object);
        Walk(m_Canvas.Object, Vector2.Zero, isTop: true);
        // Quads still pending become a step only now; without this they would belong to none.
        m_List.Close();
        return m_Painter.HasGaps;
    }

    void Walk(SceneObject o, Vector2 shift, bool isTop)
    {
        if (!o.ActiveInHierarchy) return;
        var area = o.Get<Area>();
        if (area == null)
        {
            foreach (var child in o.Children) Walk(child, shift, isTop: false);
            return;
        }
        // A nested canvas that sorts itself is left out with all below it. The top one is exempt,
        // or it would skip itself.
        if (!isTop && area.OwnCanvas is { SortsItself: true }) return;
        var (opacity, clip, ground, control) = (m_Painter.Opacity, m_Painter.Clip, m_Painter.Ground, m_Painter.Control);
        float grey = m_Painter.Grey;
        // The stronger grey wins; it does not add up as opacity does.
        if (area.Group != null) m_Painter.Grey = MathF.Max(grey, area.Group.Grey);
        bool fades = false;
        if (area.Group is { Alpha: < 1 } group)
        {
            if (group.Alpha <= 0) return;
            // One fade at a time is painted aside; what fades inside of it fades piece by piece.
            fades = !m_IsFading && o.Children.Count > 0;
            // Painted aside, overlapping children do not show through each other. The opacity
            // stays as it is here, since the whole is faded at the end. A group of 0.5 inside one
            // of 0.5 still comes to 0.25.
            if (fades) m_List.BeginFade(group.Alpha);
            else m_Painter.Opacity *= group.Alpha;
            m_IsFading |= fades;
        }
        if ((object?)area.Control != null)
        {
            m_Painter.Control = area.Control;
            if (area.Control.State == EControlState.Disabled && area.Control is { GreysItself: false, KeepsLook: false }) m_Painter.Opacity *= 0.5f;
        }
        var matrix = o.WorldMatrix * m_ToCanvas;
        var place = new Matrix3x2(matrix.M11, matrix.M12, matrix.M21, matrix.M22, matrix.M41 + shift.X, matrix.M42 + shift.Y);
        m_Painter.Place = place;
        // Painted before the graphic, so the frame lies beneath it.
        if ((object?)area.Control != null && m_Interface.Focus.ShowsOn(area.Control)) PaintFocus(area);
        if (area.Graphic is { Enabled: true } graphic)
        {
            graphic.Paint(m_Painter);
            if (graphic is Image { BoxStyle.Length: > 0 } image) shift += Stand(image, area);
        }
        // Set after the graphic, so the mask cuts the children but not the area's own picture.
        if (area.Mask != null) m_Painter.ClipTo(area.Rect, area.Mask.Radius, area.Mask.Fade);
        for (int i = 0; i < o.Children.Count; i++) Walk(o.Children[i], shift, isTop: false);
        if (fades)
        {
            m_List.EndFade(area.Group!.Alpha);
            m_IsFading = false;
        }
        (m_Painter.Opacity, m_Painter.Clip, m_Painter.Ground, m_Painter.Control, m_Painter.Grey) = (opacity, clip, ground, control, grey);
    }

    /// <summary>What follows stands on this box; on a raised one it lies on the face, which sinks when pressed.</summary>
    Vector2 Stand(Image image, Area area)
    {
        var look = m_Painter.BoxOf(image);
        m_Painter.Ground = look;
        if (!look.Raised) return Vector2.Zero;
        float lip = look.LipOf(area.Height);
        // With a lip of 8 the shift is 4 at rest and (8 - 12) / 2 = -2 when Pressed is 1, so the
        // contents sink by 6. A lip of 2 or less does not sink.
        float sunk = m_Painter.Control is { } control && (image.FollowsControl || control.Area == area) ? MathF.Max(0, lip - 2) * control.Look.Pressed : 0;
        return new(0, (lip - 2 * sunk) / 2);
    }

    /// <summary>The frame around the control that keys act on.</summary>
    void PaintFocus(Area area)
    {
        var look = m_Painter.Theme.Box("focus");
        var own = area.Graphic is Image { Style: var style } ? m_Painter.Theme.Boxes.GetValueOrDefault(style) : null;
        // A ring in the colour of the button itself would not be seen.
        if (own != null && MathF.Abs(own.Top.R - look.Top.R) + MathF.Abs(own.Top.G - look.Top.G) + MathF.Abs(own.Top.B - look.Top.B) < c_Alike) look = m_Painter.Theme.Box("focus-sun");
        var around = own?.RadiusOf(area.Height) ?? new Vector4(12);
        // The radius is capped at half the height and grows by 6 with the frame, which keeps the
        // corners parallel: height 40 and radius 30 give 20 + 6 = 26.
        m_Painter.Box(area.Rect.Grow(6), look, Color.White, default, 1, Vector4.Min(around, new(area.Height / 2)) + new Vector4(6));
    }

    static float OpacityAround(SceneObject o)
    {
        float opacity = 1;
        // Starts at the parent, as Walk applies the object's own group itself.
        for (var p = o.Parent; p != null; p = p.Parent)
            if (p.Get<Area>()?.Group is { } group) opacity *= group.Alpha;
        return opacity;
    }
}
