using System.Numerics;
using PawBrawl.App.Interactions;
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Layout;

namespace PawBrawl.Match.Hud.Displays;

/// <summary>Where fighters stand close together, the plates of those behind move up until each can be read, or down where the score or a banner ends the way, and aside where it is full there too.</summary>
public sealed class StackedPlate : TQBehaviour
{
    /// <summary>Units on the canvas; shares of the way that is left, a second.</summary>
    const float c_Highest = 96, c_Gap = 2, c_Settles = 0.3f, c_Speed = 20;

    /// <summary>For the crystal beside a name, with the gaps around it.</summary>
    const float c_Crystal = 26;

    /// <summary>How far a plate moves aside at most, and for how many seconds at least.</summary>
    const float c_Farthest = 130, c_Pause = 1.2f;

    /// <summary>Of a plate without a name, such as a totem's.</summary>
    const float c_BarHeight = 12;

    /// <summary>How far a plate moves down from below the score or a banner, over the one whose it is.</summary>
    const float c_Lowest = -60;

    /// <summary>How far it moves down there below others, and how much room it wants above them before it comes up again.</summary>
    const float c_Deepest = -168, c_Doubt = 8;

    /// <summary>The score at the top of the picture, with the clock.</summary>
    static readonly Vector2 s_Score = new(572, 66);

    /// <summary>Right below it: the player's own crystals or place, and what it takes to win. From the middle, and down from the top. Others move down there as far as they must.</summary>
    static readonly (float Left, float Right, float Bottom)[] s_BelowScore = [(-256, -160, 98), (-48, 48, 98)];

    static readonly List<StackedPlate> s_Shown = [];

    /// <summary>What has to be seen of it, from its lower edge up.</summary>
    [Setting] Vector2 m_Size;

    /// <summary>The player's own stays over his head.</summary>
    [Setting] bool m_Stays;

    WorldToScreenUI m_Element = null!;
    CanvasGroup? m_Group;
    Area? m_Name, m_Crystals;

    /// <summary>Where it is on its way to. Others make room for that, or all would move for as long as one does.</summary>
    float m_Lift, m_Aside;

    double m_AsideUntil;

    /// <summary>Who was moved stays behind until he is clearly in front, so that two never change places again and again.</summary>
    float Depth => m_Stays ? float.MinValue : m_Element.Place.Y + MathF.Abs(m_Lift) * 0.5f;

    float Width => m_Name is { Object.Active: true } name ? MathF.Max(m_Size.X, name.Rect.Width + (m_Crystals is { Object.Active: true } crystals ? c_Crystal + crystals.Rect.Width : 0)) : m_Size.X;

    float Height => m_Name is { Object.Active: true, Rect.Width: < 1 } ? c_BarHeight : m_Size.Y;

    bool IsSeen => m_Group is not { Alpha: < 0.5f };

    /// <summary>How far a sign has to move up to stand clear of the player's own plate, and then of those above that.</summary>
    /// <param name="reach">Units from the sign's middle to its edge.</param>
    public static float LiftOverOwn(Area canvas, Vector2 place, float reach)
    {
        float lift = 0;
        for (int i = 0; i < s_Shown.Count; i++)
        {
            var plate = s_Shown[i];
            if (!plate.IsSeen || !plate.m_Stays && lift == 0) continue;
            var covered = CanvasUtility.RectOn(canvas, plate.Get<Area>()!).Grow(reach);
            if (!covered.Contains(place with { Y = place.Y + lift })) continue;
            lift = covered.Top + c_Gap - place.Y;
            if (lift > c_Highest) return c_Highest;
            i = -1;
        }
        return lift;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        (m_Element, m_Group) = (Get<WorldToScreenUI>()!, Get<CanvasGroup>());
        (m_Name, m_Crystals) = (Object.Find("NameText")?.Get<Area>(), Object.Find("CrystalText")?.Get<Area>());
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        s_Shown.Add(this);
        (m_Element.Shift, m_Lift, m_Aside, m_AsideUntil) = (default, 0, 0, 0);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        s_Shown.Remove(this);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (m_Stays) return;
        float highest = LiftBelowSigns(), lift = FreeLift(MathF.Min(0, highest), isUp: true);
        if (lift > (m_Lift < 0 && lift > 0 ? highest - c_Doubt : highest)) lift = FreeLift(highest, isUp: false);
        if (FindCovered(0, lift) != null) m_AsideUntil = World.Clock.Time + c_Pause;
        (m_Aside, m_Lift) = World.Clock.Time < m_AsideUntil ? PlaceBeside(lift) : (0, lift);
        var missing = new Vector2(m_Aside, m_Lift) - m_Element.Shift;
        m_Element.Shift += !IsSeen || missing.Length() < c_Settles ? missing : missing * MathF.Min(1, c_Speed * World.Clock.Delta);
    }

    /// <summary>The nearest place on that way where those in front leave room.</summary>
    float FreeLift(float lift, bool isUp)
    {
        while (FindCovered(0, lift) is { } other)
        {
            float next = other.m_Element.Place.Y + other.m_Lift - m_Element.Place.Y + (isUp ? other.Height + c_Gap : -Height - c_Gap);
            if (next > c_Highest) return c_Highest;
            if (next < c_Deepest) return lift; // it covers little of the last one
            lift = next;
        }
        return lift;
    }

    /// <summary>The nearest place beside those in front: at its own height, or else at the one where there was no room. Below all that hangs from the score.</summary>
    (float Aside, float Lift) PlaceBeside(float lift)
    {
        if (CanvasUtility.GameCanvas.Live()?.Area is not { } canvas) return (0, lift);
        float highest = LiftBelow(float.MinValue, float.MaxValue, canvas.Rect.Top - s_BelowScore[0].Bottom, c_Deepest);
        foreach (float level in (ReadOnlySpan<float>)[MathF.Min(0, highest), MathF.Min(lift, highest)])
        {
            float left = Free(-1, level), right = Free(1, level), nearest = -left < right + (m_Aside < 0 ? c_Doubt : -c_Doubt) ? left : right;
            if (MathF.Abs(nearest) <= c_Farthest) return (nearest, level);
        }
        return (0, lift);
    }

    float Free(int side, float lift)
    {
        float aside = 0;
        while (MathF.Abs(aside) <= c_Farthest && FindCovered(aside, lift) is { } other)
            aside = other.m_Element.Place.X + other.m_Aside + side * ((Width + other.Width) / 2 + c_Gap) - m_Element.Place.X;
        return aside;
    }

    /// <summary>One of those in front that it would cover there.</summary>
    StackedPlate? FindCovered(float aside, float lift)
    {
        float depth = Depth;
        int own = s_Shown.IndexOf(this);
        for (int i = 0; i < s_Shown.Count; i++)
        {
            var other = s_Shown[i];
            if (other != this && other.IsSeen && other.Depth <= depth && (other.Depth < depth || i < own) && Covers(other, aside, lift)) return other;
        }
        return null;
    }

    /// <summary>The most with which neither the score nor a banner covers it; any for who stands beside them or out of the picture.</summary>
    float LiftBelowSigns()
    {
        if (CanvasUtility.GameCanvas.Live()?.Area is not { } canvas || m_Element.Place.Y > canvas.Rect.Top) return c_Highest;
        var (middle, top) = (canvas.Rect.Center.X, canvas.Rect.Top);
        float lift = LiftBelow(middle - s_Score.X / 2, middle + s_Score.X / 2, top - s_Score.Y);
        foreach (var (left, right, bottom) in s_BelowScore) lift = MathF.Min(lift, LiftBelow(middle + left, middle + right, top - bottom, c_Deepest));
        foreach (var banner in TopBanner.Shown)
        {
            if (banner.IsGlassy) continue;
            var rect = banner.RectOn(canvas);
            lift = MathF.Min(lift, LiftBelow(rect.X, rect.Right, rect.Y - c_Gap));
        }
        return lift;
    }

    float LiftBelow(float left, float right, float bottom, float lowest = c_Lowest) =>
        m_Element.Place.X + Width / 2 < left || m_Element.Place.X - Width / 2 > right ? c_Highest : MathF.Max(bottom - Height - m_Element.Place.Y, lowest);

    bool Covers(StackedPlate other, float aside, float lift)
    {
        float above = m_Element.Place.Y + lift - other.m_Element.Place.Y - other.m_Lift;
        return above < other.Height + c_Gap - 0.01f && -above < Height + c_Gap - 0.01f && MathF.Abs(m_Element.Place.X + aside - other.m_Element.Place.X - other.m_Aside) < (Width + other.Width) / 2;
    }
}
