using System.Numerics;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Interface.Layout;

/// <summary>
/// The part of the canvas that nothing of the device hides, with wider margins at the sides of very wide screens. What
/// hangs in its corners keeps its distance to them.
/// </summary>
[OwnObject, Requires(typeof(Area))]
public sealed class SafeArea : Component
{
    /// <summary>A canvas wider than this gets the margin.</summary>
    const float c_Wide = 1440, c_Margin = 32;

    /// <summary>The most its contents use; the rest stays free on both sides. 0 for all.</summary>
    public float Widest { get; set { field = value; Apply(); } }

    Canvas? m_Canvas;

    protected override void OnEnabled()
    {
        m_Canvas = Get<Area>()!.Canvas.Live()?.Root;
        if (m_Canvas != null) m_Canvas.Area.SizeChanged += Apply;
        Apply();
    }

    protected override void OnDisabled()
    {
        if (m_Canvas != null) m_Canvas.Area.SizeChanged -= Apply;
    }

    void Apply()
    {
        if (!IsAwake || m_Canvas == null || UserInterface.Current is not { } ui) return;
        float scale = m_Canvas.ScaleFactor, width = m_Canvas.Area.Width;
        var hidden = ui.HiddenEdges / scale;
        float side = width > c_Wide ? c_Margin : 0;
        float left = MathF.Max(hidden.X, side), right = MathF.Max(hidden.Z, side);
        if (Widest > 0 && width - left - right > Widest) left = right = (width - Widest) / 2;
        var area = Get<Area>()!;
        (area.AnchorMin, area.AnchorMax) = (Vector2.Zero, Vector2.One);
        area.OffsetMin = new(left, hidden.W);
        area.OffsetMax = new(-right, -hidden.Y);
    }
}
