/*
 * Slides a panel by shifting its anchors, with one number for the way: 0 is open, -1 or 1 is
 * closed to the left or right. SetOpen sets the goal and tells listeners, OnUpdate moves the
 * current value towards it, and RefreshView turns that value into anchors and the darkness of the
 * background. OnCreate lays out the parts and records the starting anchors and alpha that
 * RefreshView builds on.
 */
using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.App.MetaGames.Widgets;

/// <summary>A panel that slides in from the left or right edge, over a darkened screen if wanted. A press beside it closes it.</summary>
public class MGSider : TQBehaviour
{
    const float c_Pace = 12, c_SlowestPart = 0.1f, c_Margin = 0.3f;

    /// <summary>In units.</summary>
    [Setting] float m_Width = 300;

    /// <summary>So much of it reaches beyond the edge.</summary>
    [Setting] float m_OutScreenOverflow = 100;

    /// <summary>A part of the panel's width.</summary>
    [Setting] float m_SideBorderWidth = 0.02f;
    [Setting] bool m_Left;
    [Setting("IsOpen")] bool m_Open = true;

    /// <summary>The background is larger than the panel.</summary>
    [Setting] bool m_OutMargin = true;
    [Setting] bool m_BlackBackground;

    Area m_RectTransform = null!;
    Image? m_BlackBackgroundImage;
    /// <summary>
    /// Starts true to match the zero offsets. A panel set to open therefore raises no event in
    /// OnCreate, while one set to closed jumps shut and raises OnClosed.
    /// </summary>
    bool m_CurrentOpen = true;
    float m_OriginMinX, m_OriginMaxX, m_Dest, m_Current, m_BlackBackgroundOriginalColorA;

    [NotSetting] public Action? OnOpen { get; set; }
    [NotSetting] public Action? OnClosed { get; set; }

    [NotSetting] public bool Open { get => m_CurrentOpen; set => SetOpen(value); }

    float ClosedAt => m_Left ? -1 : 1;

    public void SetOpen(bool value, bool noTransition = false, bool noSound = false)
    {
        if (value == m_CurrentOpen) return;
        // Both change together, because OnUpdate applies m_Open each frame and would otherwise
        // undo the call.
        m_CurrentOpen = m_Open = value;
        m_Dest = value ? 0 : ClosedAt;
        if (noTransition)
        {
            m_Current = m_Dest;
            RefreshView();
        }
        if (value) FireOpen(noSound);
        else FireClose(noSound);
    }

    protected virtual void FireOpen(bool noSound)
    {
        OnOpen?.Invoke();
        if (!noSound) new SoundEvent(EFmodEvent.Menu_PopUp_SlideIn).Play();
    }

    protected virtual void FireClose(bool noSound)
    {
        // Raised when closing begins; unless the transition is skipped, the panel is still
        // sliding. An override has to call the base to keep event and sound.
        OnClosed?.Invoke();
        if (!noSound) new SoundEvent(EFmodEvent.Menu_PopUp_SlideOut).Play();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        LayOut();
        if (FindComponent(out m_RectTransform, "SiderContainer")) (m_OriginMinX, m_OriginMaxX) = (m_RectTransform.AnchorMin.X, m_RectTransform.AnchorMax.X);
        m_BlackBackgroundImage = Object.Find("BlackBackground")?.Get<Image>();
        if (m_BlackBackgroundImage != null)
        {
            m_BlackBackgroundImage.Object.SetActive(m_BlackBackground);
            m_BlackBackgroundOriginalColorA = m_BlackBackgroundImage.Color.A;
        }
        // Must follow the reading of anchors and alpha, as a closed start draws at once from them.
        SetOpen(m_Open, noTransition: true, noSound: true);
        if (Object.Find("BackContainer")?.Get<Button>() is { } back) back.Clicked += Close;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        SetOpen(m_Open);
        if (m_Current == m_Dest) return;
        // The step shrinks with the way left: at 60 frames a second a way of 1 gives 0.2. Below
        // 0.1 the pace stays constant, so the end is reached, and a step that would pass it lands
        // exactly on m_Dest, which stops the movement.
        float way = m_Dest - m_Current, step = MathF.Max(MathF.Abs(way), c_SlowestPart) * c_Pace * World.Clock.Delta;
        m_Current = step >= MathF.Abs(way) ? m_Dest : m_Current + MathF.Sign(way) * step;
        RefreshView();
    }

    void Close() => SetOpen(false);

    void RefreshView()
    {
        if (m_RectTransform != null)
        {
            m_RectTransform.AnchorMin = m_RectTransform.AnchorMin with { X = m_OriginMinX + m_Current };
            m_RectTransform.AnchorMax = m_RectTransform.AnchorMax with { X = m_OriginMaxX + m_Current };
        }
        // Fades with the slide: a quarter of the way out, an original alpha of 0.8 becomes 0.6.
        if (m_BlackBackgroundImage != null) m_BlackBackgroundImage.Color = m_BlackBackgroundImage.Color.Faded(Math.Clamp(1 - MathF.Abs(m_Current), 0, 1) * m_BlackBackgroundOriginalColorA);
    }

    /// <summary>Brings its parts to the edge and the width that it was given.</summary>
    void LayOut()
    {
        float edge = m_Left ? 0 : 1, width = m_Width + m_OutScreenOverflow;
        if (Object.Find("ContentContainer")?.Get<Area>() is { } content)
        {
            (content.AnchorMin, content.AnchorMax, content.Pivot) = (content.AnchorMin with { X = edge }, content.AnchorMax with { X = edge }, content.Pivot with { X = edge });
            (content.SizeDelta, content.AnchoredPosition) = (content.SizeDelta with { X = width }, content.AnchoredPosition with { X = 0 });
        }
        if (Object.Find("BackContainer")?.Get<Area>() is { } back)
        {
            // Keeps the panel's strip out of the closing button: with 300 + 100 units, the offset
            // is 400 on the panel's side and 0 on the other.
            back.OffsetMin = back.OffsetMin with { X = m_Left ? width : 0 };
            back.OffsetMax = back.OffsetMax with { X = m_Left ? 0 : -width };
        }
        // Places the border just past the inner edge, from 1 to 1.02 for a left panel and from
        // -0.02 to 0 for a right one.
        if (Object.Find("SideBorder")?.Get<Area>() is { } border) SetAnchors(border, new(m_Left ? 1 : -m_SideBorderWidth, border.AnchorMin.Y), new(m_Left ? 1 + m_SideBorderWidth : 0, border.AnchorMax.Y));
        if (Object.Find("BackgroundImage")?.Get<Area>() is not { } background) return;
        // With the margin, a left background spans -1 to 1 across and -0.3 to 1.3 in height, so it
        // extends past the outer side, top and bottom.
        float over = m_OutMargin ? 1 : 0, high = m_OutMargin ? c_Margin : 0;
        SetAnchors(background, new(m_Left ? -over : 0, -high), new(m_Left ? 1 : 1 + over, 1 + high));
    }

    static void SetAnchors(Area area, Vector2 min, Vector2 max) => (area.AnchorMin, area.AnchorMax) = (min, max);
}
