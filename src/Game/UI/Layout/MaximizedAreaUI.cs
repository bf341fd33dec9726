using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Layout;

/// <summary>Stretches its rectangle over the whole canvas, wherever its parents are. Waits for its first user.</summary>
public sealed class MaximizedAreaUI : TQBehaviour
{
    [Setting] bool m_MaximizeX;
    [Setting] bool m_MaximizeY;
    Area? m_ThisRectTransform, m_CanvasRectTransform;

    public void Initialize()
    {
        if (m_ThisRectTransform != null && m_CanvasRectTransform != null) return;
        m_ThisRectTransform = Get<Area>();
        if (m_ThisRectTransform == null) TQLog.Error("MaximizedAreaUI component need to be added on an object with a Rect Transform.", this);
        else if (CanvasUtility.RootCanvas(Object) is { } canvas) m_CanvasRectTransform = canvas.Area;
        else TQLog.Error("MaximizedAreaUI component can't work without a Canvas.", this);
    }

    public void Maximize()
    {
        if (m_ThisRectTransform is not { } area || m_CanvasRectTransform is not { } canvas) return;
        Vector2 center = new(0.5f), size = new(canvas.Width, canvas.Height);
        area.AnchorMin = Chosen(center, area.AnchorMin);
        area.AnchorMax = Chosen(center, area.AnchorMax);
        area.Pivot = Chosen(center, area.Pivot);
        var wanted = Chosen(size, area.SizeDelta);
        if (wanted != area.SizeDelta) area.SizeDelta = wanted;
        area.AnchoredPosition -= Chosen(canvas.Object.ToLocal(Object.Position).XY(), Vector2.Zero);
    }

    protected override void OnLateUpdate()
    {
        base.OnLateUpdate();
        Initialize();
        Maximize();
    }

    Vector2 Chosen(Vector2 maximized, Vector2 own) => new(m_MaximizeX ? maximized.X : own.X, m_MaximizeY ? maximized.Y : own.Y);
}
