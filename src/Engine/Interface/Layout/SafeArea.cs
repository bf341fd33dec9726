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
        var area = Get<Area>()!;
        Fit(area, ui);
        var hidden = ui.HiddenEdges / m_Canvas.ScaleFactor;
        float width = m_Canvas.Area.Width, side = width > c_Wide ? c_Margin : 0;
        float left = MathF.Max(hidden.X, side), right = MathF.Max(hidden.Z, side);
        if (Widest > 0 && width - left - right > Widest) left = right = (width - Widest) / 2;
        (area.OffsetMin, area.OffsetMax) = (new(left - hidden.X, 0), new(hidden.Z - right, 0));
    }

    /// <summary>Anchors an area that fills the screen between the edges that the device hides, on both axes or one.</summary>
    public static void Fit(Area area, UserInterface ui, bool conformX = true, bool conformY = true)
    {
        var hidden = ui.HiddenEdges * new Vector4(conformX ? 1 : 0, conformY ? 1 : 0, conformX ? 1 : 0, conformY ? 1 : 0);
        Vector2 min = new Vector2(hidden.X, hidden.W) / ui.ScreenSize, max = Vector2.One - new Vector2(hidden.Z, hidden.Y) / ui.ScreenSize;
        if (min.X >= 0 && min.Y >= 0 && max.X >= 0 && max.Y >= 0) (area.AnchorMin, area.AnchorMax) = (min, max);
    }
}
