using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;

namespace PawBrawl.UI.Layout;

/// <summary>
/// As large as a part of what lies around it, or as the room that its siblings leave over. It sleeps once nothing changes,
/// until the window or the number of siblings does. Waits for its first user; screens take <c>grow</c>.
/// </summary>
public sealed class UIFlexSize : TQBehaviour
{
    const int c_FrameCount = 10;

    /// <summary>Whether it decides on the width, and whether the room left over is that.</summary>
    public bool Width { get; set; }
    public bool UseFreeSpaceAsWidth { get; set; }

    /// <summary>Parts of the width and the height around it.</summary>
    public Vector2 WidthFactor { get; set; } = Vector2.UnitX;

    public bool Height { get; set; }
    public bool UseFreeSpaceAsHeight { get; set; }
    public Vector2 HeightFactor { get; set; } = Vector2.UnitY;

    Vector2 m_CachedSize, m_CachedScreen;
    int m_IdenticFrame, m_ParentChildCount;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (Get<Area>() is not { Parent: { } parent } area || m_IdenticFrame > c_FrameCount && !HasWoken(parent)) return;
        var (spacing, margins) = LayoutOf(parent);
        Vector2 around = parent.Rect.Size, inner = around - margins, free = FreeSpace(parent, around) - spacing - margins;
        var size = new Vector2(
            !Width ? area.SizeDelta.X : UseFreeSpaceAsWidth ? free.X : Vector2.Dot(inner, WidthFactor) - spacing.X,
            !Height ? area.SizeDelta.Y : UseFreeSpaceAsHeight ? free.Y : Vector2.Dot(inner, HeightFactor) - spacing.Y);
        size = new(MathF.Truncate(size.X), MathF.Truncate(size.Y));
        (area.AnchorMin, area.AnchorMax, area.SizeDelta) = (Vector2.UnitY, Vector2.UnitY, size);
        m_IdenticFrame = size == m_CachedSize ? m_IdenticFrame + 1 : 0;
        m_CachedSize = size;
    }

    bool HasWoken(Area parent)
    {
        int count = parent.Object.Children.Count(static child => child.Active);
        var screen = World.Get<UserInterface>().ScreenSize;
        if (count == m_ParentChildCount && screen == m_CachedScreen) return false;
        (m_ParentChildCount, m_CachedScreen, m_IdenticFrame) = (count, screen, 0);
        return true;
    }

    /// <summary>For each of those that share it. Siblings without a size of this kind do not count.</summary>
    Vector2 FreeSpace(Area parent, Vector2 rest)
    {
        Vector2 sharing = new(UseFreeSpaceAsWidth ? 1 : 0, UseFreeSpaceAsHeight ? 1 : 0);
        foreach (var child in parent.Object.Children)
        {
            if (child == Object || child.Get<UIFlexSize>() is not { } sibling || child.Get<Area>() is not { } area) continue;
            if (sibling.UseFreeSpaceAsWidth) sharing.X++; else rest.X -= area.Width;
            if (sibling.UseFreeSpaceAsHeight) sharing.Y++; else rest.Y -= area.Height;
        }
        return rest / Vector2.Max(sharing, Vector2.One);
    }

    /// <summary>What the parent's row or column keeps free: between two children, and at both edges together.</summary>
    static (Vector2 Spacing, Vector2 Margins) LayoutOf(Area parent) =>
        parent.Get<Row>() is { } row ? (new(row.Gap, 0), new(row.Padding.X + row.Padding.Z, 0))
        : parent.Get<Column>() is { } column ? (new(0, column.Gap), new(0, column.Padding.Y + column.Padding.W))
        : default;
}
