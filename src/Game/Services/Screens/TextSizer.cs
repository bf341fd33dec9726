/*
 * Resizes its own area, and by default the text's too, to the text's preferred size plus padding.
 * Refresh looks up both areas and forces the next fit; OnUpdate then calls Fit each frame, which
 * returns early while nothing it tracks has changed. ControlAxes decides which sides are set.
 * After Text is assigned or replaced, Refresh must be called again, since the text's area is
 * remembered there.
 */
using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Screens;

/// <summary>Fits a rectangle around a text, within bounds. It begins with the first <see cref="Refresh"/>.</summary>
public class TextSizer : TQBehaviour
{
    [Flags] public enum Mode { None = 0, Horizontal = 1, Vertical = 2, Both = 3 }

    /// <summary>
    /// Compared with a squared distance, so it stands for a difference of 0.00001 units.
    /// </summary>
    const float c_SameSize = 1e-10f;

    bool m_ForceRefresh, m_IsTextNull = true;
    string m_LastText = "";
    Mode m_LastControlAxes;
    Vector2 m_LastSize;
    Area m_TextRectTransform = null!, m_SelfRectTransform = null!;

    public Text? Text { get; set; }
    public bool ResizeTextObject { get; set; } = true;
    public Vector2 Padding { get; set; }
    public Vector2 MaxSize { get; set; } = new(1000, float.PositiveInfinity);
    /// <summary>
    /// Must not exceed MaxSize on a controlled axis, or Math.Clamp throws.
    /// </summary>
    public Vector2 MinSize { get; set; }
    public Mode ControlAxes { get; set; } = Mode.Both;

    protected virtual float MinX => ControlAxes.HasFlag(Mode.Horizontal) ? MinSize.X : m_SelfRectTransform.Width - Padding.X;
    protected virtual float MinY => ControlAxes.HasFlag(Mode.Vertical) ? MinSize.Y : m_SelfRectTransform.Height - Padding.Y;
    /// <summary>
    /// Without horizontal control the present width less padding still matters: Fit measures the
    /// text against it.
    /// </summary>
    protected virtual float MaxX => ControlAxes.HasFlag(Mode.Horizontal) ? MaxSize.X : m_SelfRectTransform.Width - Padding.X;
    protected virtual float MaxY => ControlAxes.HasFlag(Mode.Vertical) ? MaxSize.Y : m_SelfRectTransform.Height - Padding.Y;

    public virtual void Refresh(bool immediate = false)
    {
        m_ForceRefresh = true;
        m_IsTextNull = Text == null;
        if (Text != null) m_TextRectTransform = Text.Area;
        m_SelfRectTransform = Object.GetOrAdd<Area>();
        if (immediate) Fit();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Fit();
    }

    void Fit()
    {
        if (m_IsTextNull || Text == null) return;
        var size = new Vector2(m_SelfRectTransform.Width, m_SelfRectTransform.Height);
        // Padding, MinSize and MaxSize are not compared here, so a change to them alone shows only
        // after Refresh.
        if (!m_ForceRefresh && Text.Value == m_LastText && Vector2.DistanceSquared(size, m_LastSize) < c_SameSize && ControlAxes == m_LastControlAxes) return;
        var preferred = Text.PreferredSize(MaxX);
        // The bounds apply before padding: a preferred width of 1200 with a maximum of 1000 and a
        // padding of 20 gives 1020.
        if (ControlAxes.HasFlag(Mode.Horizontal)) SetWidth(Math.Clamp(preferred.X, MinX, MaxX) + Padding.X);
        if (ControlAxes.HasFlag(Mode.Vertical)) SetHeight(Math.Clamp(preferred.Y, MinY, MaxY) + Padding.Y);
        m_LastText = Text.Value;
        // Read after resizing, so that the fit's own change does not count as a new one in the
        // next frame.
        m_LastSize = new(m_SelfRectTransform.Width, m_SelfRectTransform.Height);
        m_LastControlAxes = ControlAxes;
        m_ForceRefresh = false;
    }

    void SetWidth(float width)
    {
        m_SelfRectTransform.SetSize(new(width, m_SelfRectTransform.Height));
        if (ResizeTextObject) m_TextRectTransform.SetSize(new(width, m_TextRectTransform.Height));
    }

    void SetHeight(float height)
    {
        m_SelfRectTransform.SetSize(new(m_SelfRectTransform.Width, height));
        if (ResizeTextObject) m_TextRectTransform.SetSize(new(m_TextRectTransform.Width, height));
    }
}
