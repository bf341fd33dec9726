using PawBrawl.App.Panels;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Match.Hud.Developers;

/// <summary>For developers: lines between parts of the interface, which follow them. Waits for its first user.</summary>
public sealed class LineRendererPanelUI : BaseUI
{
    const float c_Thickness = 6;

    /// <summary>None without anything to join.</summary>
    public Polyline? CreateLineRenderer(Color color, IReadOnlyList<Area>? rectanglesToFollow, Area reference)
    {
        if (rectanglesToFollow is not { Count: > 0 }) return null;
        var o = new SceneObject("LineRenderer", Object);
        var line = o.Add<Polyline>(l => (l.Color, l.Thickness) = (color, c_Thickness));
        o.Add<Connector>().Follow(line, rectanglesToFollow, reference);
        return line;
    }

    sealed class Connector : TQBehaviour
    {
        Polyline m_Line = null!;
        IReadOnlyList<Area> m_Rectangles = [];
        Area m_Reference = null!;

        public void Follow(Polyline line, IReadOnlyList<Area> rectangles, Area reference) => (m_Line, m_Rectangles, m_Reference) = (line, rectangles, reference);

        protected override void OnLateUpdate()
        {
            base.OnLateUpdate();
            m_Line.Points = [.. m_Rectangles.Select(r => m_Reference.Object.ToLocal(r.Object.Position).XY())];
        }
    }
}
