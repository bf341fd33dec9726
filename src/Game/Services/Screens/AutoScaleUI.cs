using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Screens;

/// <summary>
/// Shrinks or grows a rectangle so that it fills as much of the screen as of the one it was made for. Waits for its first user.
/// </summary>
public sealed class AutoScaleUI : TQBehaviour
{
    [Setting] bool m_Margin;
    Vector2 m_OriginalScale, m_OriginalPosition;
    Area m_RectTransform = null!;

    /// <summary>Pixels.</summary>
    public Vector2 ReferenceSize { get; set; } = new(1080, 1920);

    public void RefreshScale()
    {
        var screen = World.Loop.TryGet<UserInterface>()?.ScreenSize ?? ReferenceSize;
        float s = Math.Min(screen.X / ReferenceSize.X, screen.Y / ReferenceSize.Y);
        Object.LocalScale = new Vector3(m_OriginalScale * s, 1);
        if (m_Margin) m_RectTransform.AnchoredPosition = m_OriginalPosition * s;
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_RectTransform = Object.GetOrAdd<Area>();
        m_OriginalScale = new(Object.LocalScale.X, Object.LocalScale.Y);
        m_OriginalPosition = m_RectTransform.AnchoredPosition;
        RefreshScale();
    }
}
