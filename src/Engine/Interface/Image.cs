using System.Numerics;
using PawBrawl.Engine.Interface.Drawing;

namespace PawBrawl.Engine.Interface;

/// <summary>Which way an image fills up.</summary>
public enum EFill { None, Right, Left, Up, Down, Clockwise, Counterclockwise }

/// <summary>
/// A box in one of the theme's looks, a sprite upon it, or both; a plain rectangle in its colour when it has neither.
/// </summary>
public class Image : Graphic
{
    Sprite? m_Sprite;

    /// <summary>The name of a box in the theme; "none" paints nothing but still catches pointers.</summary>
    public string Style
    {
        get;
        set
        {
            if (field == value) return;
            if (!IsCreated) Names.CheckBox(value);
            field = value;
            Redraw();
        }
    } = "";

    public Sprite? Sprite
    {
        get => m_Sprite;
        set
        {
            if (m_Sprite == value) return;
            m_Sprite = value;
            Resize();
        }
    }

    /// <summary>A sprite of the interface's icons by its name, or any by its address.</summary>
    public string Icon { set => Sprite = value.Length > 0 ? Names.Icon(value) : null; }

    public EFill Fill { get; set { field = value; Redraw(); } }

    /// <summary>0 empty, 1 full.</summary>
    public float FillAmount
    {
        get;
        set
        {
            value = float.IsNaN(value) ? 0 : Math.Clamp(value, 0, 1);
            if (field == value) return;
            field = value;
            Redraw();
        }
    } = 1;

    /// <summary>Of an icon, in units; -1 takes it from the icon's size.</summary>
    public float Outline { get; set { field = value; Redraw(); } } = -1;

    /// <summary>For the parts of an icon that have no colour of their own.</summary>
    public Color Tint { get; set { if (field == value) return; field = value; Redraw(); } } = Color.White;

    /// <summary>Tint and outline of an icon are those of labels where it stands.</summary>
    public bool FollowsBox { get; set { field = value; Redraw(); } }

    /// <summary>Of an icon only the outer shape, all in its colour.</summary>
    public bool IsSilhouette { get; set { field = value; Redraw(); } }

    /// <summary>Lights up and sinks with the control around it, as the box of the control itself does.</summary>
    public bool FollowsControl { get; set { field = value; Redraw(); } }

    /// <summary>Textures keep their shape and are as large as fits; nothing is painted before there is a picture.</summary>
    public bool KeepsShape { get; set { field = value; Redraw(); } }

    /// <summary>Above 1 the borders of a texture get narrower.</summary>
    public float PixelsPerUnitMultiplier { get; set { field = MathF.Max(0.01f, value); Redraw(); } } = 1;

    /// <summary>Pointers pass where the picture is empty.</summary>
    public bool CatchesOnlyPicture { get; set; }

    /// <summary>What it paints as a box: that of the sprite, or its own.</summary>
    internal string BoxStyle => m_Sprite is { Box.Length: > 0 } ? m_Sprite.Box : Style is "none" or "glow" ? "" : Style;

    public override Vector2 NaturalSize(float width) => m_Sprite?.Size ?? Vector2.Zero;

    public override bool Catches(Vector2 at)
    {
        if (!CatchesPointer || !CatchesOnlyPicture || m_Sprite == null) return CatchesPointer;
        var r = PictureRect(Area.Rect);
        return r.Contains(at) && m_Sprite.Covers((at - r.Min) / r.Size);
    }

    protected internal override void Paint(Painter painter)
    {
        var rect = Area.Rect;
        var tint = Color;
        (painter.LowerTint, painter.RightTint, painter.LowerRightTint) = (LowerColor, RightColor, LowerRightColor);
        if (Style == "glow") painter.Glow(rect, tint);
        else if (BoxStyle.Length > 0) PaintBox(painter, rect, painter.BoxOf(this));
        else if (Style.Length == 0 && m_Sprite == null && !KeepsShape && tint.A > 0) painter.Box(rect, painter.Theme.Box("plain"), tint);
        (painter.LowerTint, painter.RightTint, painter.LowerRightTint) = (null, null, null);
        if (m_Sprite == null || m_Sprite.Box.Length > 0) return;
        int clip = painter.Clip;
        if (Fill != EFill.None && FillAmount < 1) painter.ClipFill(rect, Fill, FillAmount);
        if (m_Sprite.Texture != null) painter.Picture(m_Sprite, PictureRect(rect), tint, 1 / PixelsPerUnitMultiplier);
        else PaintIcon(painter, rect, tint);
        painter.Clip = clip;
    }

    void PaintBox(Painter painter, Rect rect, BoxLook look)
    {
        var state = painter.Control is { } c && (FollowsControl || c.Area == Area) ? c.Look : default;
        if (look.RingWidth > 0)
        {
            if (Fill != EFill.None && FillAmount <= 0) return;
            painter.Box(rect, look, Color, state, Fill == EFill.None ? 1 : FillAmount);
            return;
        }
        if (FillAmount <= 0 && Fill != EFill.None) return;
        int clip = painter.Clip;
        switch (Fill)
        {
            // A bar keeps its round ends.
            case EFill.Right: rect = rect with { Width = MathF.Max(MathF.Min(rect.Height, rect.Width), rect.Width * FillAmount) }; break;
            case EFill.Left:
                float width = MathF.Max(MathF.Min(rect.Height, rect.Width), rect.Width * FillAmount);
                rect = rect with { X = rect.Right - width, Width = width };
                break;
            case not EFill.None when FillAmount < 1: painter.ClipFill(rect, Fill, FillAmount); break;
        }
        painter.Box(rect, look, Color, state);
        painter.Clip = clip;
    }

    void PaintIcon(Painter painter, Rect rect, Color tint)
    {
        if (IsSilhouette)
        {
            painter.Silhouette(m_Sprite!, rect, tint);
            return;
        }
        float size = MathF.Min(rect.Width, rect.Height);
        float outline = Outline >= 0 ? Outline : Math.Clamp(1 + size * 0.03f, 1.6f, 4);
        if (!FollowsBox)
        {
            painter.Icon(m_Sprite!, rect, tint, Tint, outline, outline * 0.9f, painter.Theme.Find("ink") ?? Color.Black);
            return;
        }
        var (label, around) = painter.LabelColors(size * 0.7f);
        if (around == null) outline = 0;
        painter.Icon(m_Sprite!, rect, tint, label, outline, outline * 0.8f, around ?? Color.Clear);
    }

    Rect PictureRect(Rect rect)
    {
        if (m_Sprite!.Texture == null)
        {
            float side = MathF.Min(rect.Width, rect.Height);
            return new Rect(rect.Center.X - side / 2, rect.Center.Y - side / 2, side, side);
        }
        if (!KeepsShape) return rect;
        float scale = MathF.Min(rect.Width / m_Sprite.Size.X, rect.Height / m_Sprite.Size.Y);
        var size = m_Sprite.Size * scale;
        return new Rect(rect.Center.X - size.X / 2, rect.Center.Y - size.Y / 2, size.X, size.Y);
    }
}
