using System.Numerics;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Interface.Layout;

/// <summary>Makes its area as large as fits into the one around, in a fixed ratio of width to height.</summary>
[Requires(typeof(Area))]
public sealed class KeepShape : Component
{
    public float Ratio { get; set { field = MathF.Max(0.01f, value); Apply(); } } = 1;

    /// <summary>Covers all of the area around instead; the rest sticks out.</summary>
    public bool Covers { get; set { field = value; Apply(); } }

    Area? m_Around;

    protected override void OnEnabled()
    {
        m_Around = Get<Area>()!.Parent;
        if (m_Around != null) m_Around.SizeChanged += Apply;
        Apply();
    }

    protected override void OnDisabled()
    {
        if (m_Around != null) m_Around.SizeChanged -= Apply;
    }

    void Apply()
    {
        if (!IsAwake || m_Around == null) return;
        var room = new Vector2(m_Around.Width, m_Around.Height);
        bool byWidth = room.X / MathF.Max(room.Y, 0.01f) < Ratio != Covers;
        Get<Area>()!.SetSize(byWidth ? new(room.X, room.X / Ratio) : new(room.Y * Ratio, room.Y));
    }
}
