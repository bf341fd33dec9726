using System.Numerics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Layout;

namespace PawBrawl.UI.Layout;

/// <summary>
/// A <see cref="SafeArea"/> without margins of its own: its child "Margin" has them, and gives up as much of its distance to
/// the edges as the device hides already. Waits for its first user; screens take the kit's <c>SafeArea</c>.
/// </summary>
public sealed class SafeAreaUI : TQBehaviour
{
    [Setting] bool m_ConformX = true;
    [Setting] bool m_ConformY = true;
    [Setting] bool m_UseSmartMargin = true;

    Area m_Panel = null!, m_Margin = null!;
    Vector4 m_LastSafeArea;
    Vector2 m_LastScreenSize;

    /// <summary>The margin's distances as they were designed.</summary>
    public Vector2 MarginOffsetMin { get; set; }
    public Vector2 MarginOffsetMax { get; set; }

    public static Vector2 ClampMinVector(Vector2 v, float min) => Vector2.Max(v, new(min));
    public static Vector2 ClampMaxVector(Vector2 v, float max) => Vector2.Min(v, new(max));

    /// <summary>Does nothing as long as screen and hidden edges stay the same.</summary>
    public void Refresh()
    {
        var ui = World.Get<UserInterface>();
        if (ui.HiddenEdges == m_LastSafeArea && ui.ScreenSize == m_LastScreenSize) return;
        (m_LastSafeArea, m_LastScreenSize) = (ui.HiddenEdges, ui.ScreenSize);
        SafeArea.Fit(m_Panel, ui, m_ConformX, m_ConformY);
        if (m_UseSmartMargin && m_Margin != null) ApplySmartMargin(ui.HiddenEdges);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Panel = Get<Area>()!;
        FindComponent(out m_Margin, "Margin");
        if (m_Panel != null) return;
        TQLog.Error("Cannot apply safe area - no RectTransform found on " + Name, this);
        Object.Destroy();
    }

    protected override void OnStart()
    {
        base.OnStart();
        if (m_Margin != null) (MarginOffsetMin, MarginOffsetMax) = (m_Margin.OffsetMin, m_Margin.OffsetMax);
        Refresh();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        Refresh();
    }

    void ApplySmartMargin(Vector4 hidden)
    {
        hidden /= CanvasUtility.RootCanvas(Object) is { } canvas ? canvas.ScaleFactor : 1;
        m_Margin.OffsetMin = ClampMinVector(MarginOffsetMin - new Vector2(hidden.X, hidden.W), 0);
        m_Margin.OffsetMax = ClampMaxVector(MarginOffsetMax + new Vector2(hidden.Z, hidden.Y), 0);
    }
}
