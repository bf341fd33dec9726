/*
 * Keeps one scroll offset, in the view's own units, and turns it into the places of the contents
 * and the bar's handle. A drag moves the offset at once, while the wheel and Reveal only set a
 * target. OnLateUpdate then carries it on frame by frame: to the target, back inside the ends, or
 * along a swing. Changes of the offset go through MoveTo, which places first and then raises
 * Changed. A new size alone leaves the offset as it is and only makes the next late update place
 * again.
 */
using System.Numerics;
using PawBrawl.Engine.Content;
using PawBrawl.Engine.Interface.Events;

namespace PawBrawl.Engine.Interface;

/// <summary>
/// Shows a part of the area "Content" below it, moved by dragging, wheel, keys and code. "Bar" below it is a track whose
/// "Handle" shows the place.
/// </summary>
[OwnObject, Requires(typeof(Area)), Requires(typeof(Image)), Requires(typeof(Mask))]
public sealed class ScrollView : Component, IDragBegin, IDrag, IDragEnd, IScroll, IPointerDown, ISized
{
    /// <summary>
    /// Friction and pull are rates a second for an exponential fall. At 3.5 about 3% of the speed
    /// is left after one second; at 12 a frame of 1/60 s covers about 18% of the way left.
    /// </summary>
    const float c_Wheel = 72, c_Friction = 3.5f, c_Pull = 12, c_Rest = 4, c_ShortestHandle = 36;

    bool m_IsHeld;
    /// <summary>
    /// Both count from the upper left end, X to the right and Y downwards, up to Hidden. The
    /// position may lie outside while dragged or swinging; the target is clamped when it is set.
    /// </summary>
    Vector2 m_Position, m_Target;
    bool m_HasTarget;

    /// <summary>Which ways it moves.</summary>
    public bool Horizontal { get; set; }
    public bool Vertical { get; set; } = true;

    /// <summary>Moves on after a swing of the pointer.</summary>
    public bool Swings { get; set; } = true;

    /// <summary>Units a second, right and up above 0.</summary>
    [NotSetting]
    public Vector2 Velocity { get; set; }

    /// <summary>0 to 1; 1 shows the upper or right end. Where everything fits it is 1 above and 0 at the left.</summary>
    [NotSetting]
    public Vector2 NormalizedPosition
    {
        // With 400 hidden and 100 scrolled away, Y is 1 - 100 / 400 = 0.75. Past an end the result
        // leaves 0 to 1.
        get => new(Hidden.X > 0 ? m_Position.X / Hidden.X : 0, Hidden.Y > 0 ? 1 - m_Position.Y / Hidden.Y : 1);
        set
        {
            // Hidden is computed from the sizes of the areas, so a pending layout has to be done
            // before it is used.
            Settle();
            m_HasTarget = false;
            Velocity = Vector2.Zero;
            MoveTo(new(value.X * Hidden.X, (1 - value.Y) * Hidden.Y));
        }
    }

    /// <summary>The view moved over its contents.</summary>
    public event Action<Vector2>? Changed;

    public Area? Content => m_Content != null ? m_Content : m_Content = Object.Find("Content")?.Get<Area>();
    Area? m_Content;

    Area View => Get<Area>()!;

    /// <summary>What does not fit, on each axis.</summary>
    Vector2 Hidden => Content is { } content
        ? Vector2.Max(Vector2.Zero, new(Horizontal ? content.Width - View.Width : 0, Vertical ? content.Height - View.Height : 0))
        : Vector2.Zero;

    /// <summary>Scrolls until an area below it can be seen.</summary>
    public void Reveal(Area area, float margin = 12)
    {
        if (Content == null) return;
        Settle();
        var view = View.WorldRect();
        var rect = area.WorldRect();
        float unit = Object.Scale.Y;
        if (unit == 0) return;
        var move = m_HasTarget ? m_Target : m_Position;
        // World distances are divided by the scale to get units of the offset: 40 above the top at
        // scale 2 takes off 20 + 12 = 32. The top is tested first, so an area sticking out at both
        // ends shows its top.
        if (Vertical && rect.Top > view.Top) move.Y -= (rect.Top - view.Top) / unit + margin;
        else if (Vertical && rect.Y < view.Y) move.Y += (view.Y - rect.Y) / unit + margin;
        if (Horizontal && rect.X < view.X) move.X -= (view.X - rect.X) / unit + margin;
        else if (Horizontal && rect.Right > view.Right) move.X += (rect.Right - view.Right) / unit + margin;
        if (move != m_Position) GlideTo(move);
    }

    /// <summary>
    /// Stops a swing or glide under the finger. The pull back from beyond an end goes on until a
    /// drag begins.
    /// </summary>
    void IPointerDown.OnPointerDown(PointerEvent e)
    {
        Velocity = Vector2.Zero;
        m_HasTarget = false;
    }

    void IDragBegin.OnDragBegin(PointerEvent e)
    {
        m_IsHeld = true;
        m_HasTarget = false;
    }

    void IDrag.OnDrag(PointerEvent e)
    {
        var delta = e.Delta / MathF.Max(0.001f, Object.Scale.Y) * new Vector2(Horizontal ? 1 : 0, Vertical ? 1 : 0);
        // The offset's Y grows as the contents move up, so only X changes its sign.
        var to = m_Position + new Vector2(-delta.X, delta.Y);
        // Beyond the ends it follows at half the pace.
        var over = to - Vector2.Clamp(to, Vector2.Zero, Hidden);
        // The whole excess is halved on each event, not just the new part: with 400 hidden, two
        // steps of 20 from 400 lead to 410 and then 415.
        MoveTo(to - over * 0.5f);
        // Blending in 40% of the newest speed evens out jumps between events. What is left at
        // release drives the swing.
        Velocity = Vector2.Lerp(Velocity, delta / MathF.Max(0.001f, World.Clock.RealDelta), 0.4f);
    }

    void IDragEnd.OnDragEnd(PointerEvent e) => m_IsHeld = false;

    void IScroll.OnScroll(PointerEvent e)
    {
        // Starting from a pending target lets quick turns of the wheel add up instead of cutting
        // each other short.
        var from = m_HasTarget ? m_Target : m_Position;
        GlideTo(from + (Vertical ? new Vector2(0, -e.Wheel * c_Wheel) : new Vector2(-e.Wheel * c_Wheel, 0)));
    }

    /// <summary>
    /// Hidden is never below 0, so -1 cannot match it and the next late update places everything.
    /// </summary>
    void ISized.OnSizeChanged() => m_ShownHidden = new(-1);

    protected override void OnStart() => Place();

    /// <summary>Of a drag that ends with it nobody hears the end.</summary>
    protected override void OnDisabled() => m_IsHeld = false;

    /// <summary>
    /// At most one motion runs in a frame, and a target goes before the other two.
    /// </summary>
    protected override void OnLateUpdate()
    {
        if (m_Content == null && Content == null) return;
        float dt = World.Clock.RealDelta;
        var hidden = Hidden;
        var inside = Vector2.Clamp(m_Position, Vector2.Zero, hidden);
        if (m_HasTarget)
        {
            // The exponential share makes the glide take equally long at any frame rate. Within
            // half a unit it lands exactly, as it would otherwise only creep closer.
            var next = Vector2.Lerp(m_Position, m_Target, 1 - MathF.Exp(-c_Pull * dt));
            m_HasTarget = (m_Target - next).Length() > 0.5f;
            MoveTo(m_HasTarget ? next : m_Target);
        }
        else if (!m_IsHeld && inside != m_Position)
        {
            // A swing may run over an end; a frame later its speed is dropped here so that it does
            // not work against the pull.
            Velocity = Vector2.Zero;
            var next = Vector2.Lerp(m_Position, inside, 1 - MathF.Exp(-c_Pull * dt));
            MoveTo((inside - next).Length() < 0.5f ? inside : next);
        }
        else if (!m_IsHeld && Velocity != Vector2.Zero)
        {
            Velocity = Swings ? Velocity * MathF.Exp(-c_Friction * dt) : Vector2.Zero;
            if (Velocity.Length() < c_Rest) Velocity = Vector2.Zero;
            MoveTo(m_Position + new Vector2(-Velocity.X, Velocity.Y) * dt);
        }
        // Catches contents or a view that changed size while the offset stood still, as MoveTo
        // does nothing then.
        if (m_ShownHidden != hidden) Place();
    }

    void GlideTo(Vector2 to)
    {
        Velocity = Vector2.Zero;
        m_Target = Vector2.Clamp(to, Vector2.Zero, Hidden);
        m_HasTarget = true;
    }

    void Settle() => Content.Live()?.LayoutNow();

    void MoveTo(Vector2 position)
    {
        if (position == m_Position) return;
        m_Position = position;
        Place();
        Changed?.Invoke(NormalizedPosition);
    }

    Vector2 m_ShownHidden = new(-1);

    /// <summary>The contents hang from the upper left corner, shifted by what is scrolled away.</summary>
    void Place()
    {
        if (Content is not { } content) return;
        m_ShownHidden = Hidden;
        if (Vertical)
        {
            (content.AnchorMin, content.AnchorMax) = (content.AnchorMin with { Y = 1 }, content.AnchorMax with { Y = 1 });
            // With a height of 1000, a pivot of 0.5 and 100 scrolled away this gives 100 - 500 =
            // -400, which puts the upper edge 100 above the view's.
            content.AnchoredPosition = content.AnchoredPosition with { Y = m_Position.Y - content.Height * (1 - content.Pivot.Y) };
        }
        if (Horizontal)
        {
            (content.AnchorMin, content.AnchorMax) = (content.AnchorMin with { X = 0 }, content.AnchorMax with { X = 0 });
            content.AnchoredPosition = content.AnchoredPosition with { X = content.Width * content.Pivot.X - m_Position.X };
        }
        if (Object.FindPath("Bar") is not { } bar) return;
        bar.SetActive(m_ShownHidden.X > 0 || m_ShownHidden.Y > 0);
        if (bar.Find("Handle")?.Get<Area>() is not { } handle || !bar.Active) return;
        float track = Vertical ? bar.Get<Area>()!.Height : bar.Get<Area>()!.Width;
        float all = Vertical ? content.Height : content.Width, seen = Vertical ? View.Height : View.Width;
        // A track of 300 showing 400 of 2000 gives 60; of 10000 it would be 12 and is raised to
        // 36. The inner Min keeps the lower limit from passing the upper one on a short track,
        // where Clamp would throw.
        float length = Math.Clamp(track * seen / MathF.Max(1, all), MathF.Min(c_ShortestHandle, track), track);
        float part = Vertical ? 1 - NormalizedPosition.Y : NormalizedPosition.X;
        handle.AnchorMin = handle.AnchorMax = Vertical ? new(0.5f, 1) : new(0, 0.5f);
        handle.SizeDelta = Vertical ? handle.SizeDelta with { Y = length } : handle.SizeDelta with { X = length };
        // The middle of the handle: at 0.25 with track 300 and length 60 it is 0.25 * 240 + 30 =
        // 90. Clamping keeps the handle on the track while the contents are pulled past an end.
        float at = Math.Clamp(part, 0, 1) * (track - length) + length / 2;
        handle.AnchoredPosition = Vertical ? new(0, -at) : new(at, 0);
    }
}
