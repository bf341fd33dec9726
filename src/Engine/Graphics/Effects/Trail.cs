using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Engine.Graphics.Effects;

/// <summary>A band behind something that moves.</summary>
public sealed class Trail : EffectRenderer
{
    const int c_Most = 64;

    readonly (Vector3 At, float Born)[] m_Points = new (Vector3, float)[c_Most];
    int m_Count, m_Head;

    public EShape Shape { get; set; } = EShape.Ribbon;

    /// <summary>Seconds that each place of it stays.</summary>
    public float Life { get; set; } = 0.35f;

    public float Width { get; set; } = 0.3f;
    public float Spacing { get; set; } = 0.12f;

    /// <summary>From the head to the end.</summary>
    public Curve Taper { get; set; } = Curve.Line(1, 0);

    public Gradient Colors { get; set; }
    public Color Color { get; set; } = Color.White;

    protected override float Reach => 6;

    public override void Restart()
    {
        base.Restart();
        m_Count = 0;
    }

    /// <summary>Places are noted each frame, seen or not, or the band would have gaps.</summary>
    protected override void OnLateUpdate()
    {
        var at = Object.Position;
        if (m_Count > 0 && (at - Point(0).At).LengthSquared() < Spacing * Spacing) return;
        m_Head = (m_Head + c_Most - 1) % c_Most;
        m_Points[m_Head] = (at, Age);
        m_Count = Math.Min(m_Count + 1, c_Most);
    }

    public override void Draw(EffectCanvas canvas)
    {
        var (before, then) = (Object.Position, 0f);
        var edge = Vector3.Zero;
        for (int i = 0; i < m_Count; i++)
        {
            var (at, born) = Point(i);
            float now = (Age - born) / Life;
            if (now > 1) break;
            // Neighbours share their edge, or the band would look like scales.
            var next = i + 1 < m_Count ? Point(i + 1).At : at;
            var side = Vector3.Cross(next - before, canvas.Eye - at);
            side = side.LengthSquared() > 1e-10f ? Vector3.Normalize(side) * (Width * Scale / 2 * Taper.At(now)) : edge;
            if (i == 0) edge = side;
            canvas.Quad(Shape, before - edge, before + edge, at + side, at - side,
                Color * (Colors.IsEmpty ? Color.White : Colors.At(now)) * Look.Team, now, new(then, 0), new(now, 1));
            (before, then, edge) = (at, now, side);
        }
    }

    (Vector3 At, float Born) Point(int i) => m_Points[(m_Head + i) % c_Most];
}
