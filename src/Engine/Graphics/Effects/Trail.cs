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
        var before = Object.Position;
        float then = 0;
        for (int i = 0; i < m_Count; i++)
        {
            var (at, born) = Point(i);
            float now = (Age - born) / Life;
            if (now > 1) break;
            var side = Vector3.Cross(at - before, canvas.Eye - at);
            float length = side.Length();
            if (length > 1e-6f)
            {
                side *= Width * Scale / 2 / length;
                canvas.Quad(Shape, before - side * Taper.At(then), before + side * Taper.At(then), at + side * Taper.At(now), at - side * Taper.At(now),
                    Color * (Colors.IsEmpty ? Color.White : Colors.At(now)) * Look.Team, now, new(then, 0), new(now, 1));
            }
            (before, then) = (at, now);
        }
    }

    (Vector3 At, float Born) Point(int i) => m_Points[(m_Head + i) % c_Most];
}
