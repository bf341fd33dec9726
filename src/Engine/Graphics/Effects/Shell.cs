/*
 * Builds a curtain or dome from flat quads at each draw and keeps no geometry between calls. Draw
 * turns the age into a share of the duration, which picks radius and colour, then walks a grid
 * around and up. At places each grid corner relative to the object.
 */
using System.Numerics;
using PawBrawl.Engine.Animation;

namespace PawBrawl.Engine.Graphics.Effects;

/// <summary>A skin around a place: a curtain of light on a circle, or a dome that closes from the ground up.</summary>
public sealed class Shell : EffectRenderer
{
    const int c_Around = 24, c_Up = 7;

    public EShape Shape { get; set; } = EShape.Curtain;
    public bool Dome { get; set; }
    public float Radius { get; set; } = 1;
    public float Height { get; set; } = 1.15f;
    public Color Color { get; set; } = Color.White;
    public float Duration { get; set; } = 1;
    public bool Loop { get; set; }
    public Curve Growth { get; set; }
    public Gradient Colors { get; set; }

    protected override float Reach => Radius + Height;

    public override void Draw(EffectCanvas canvas)
    {
        float age = Age;
        if (age < 0) return;
        // At age 5 with Duration 2, looping gives 0.5; without Loop, 2.5 ends the drawing below.
        // Duration 0 holds the share at 0.
        float share = Duration <= 0 ? 0 : Loop ? age / Duration % 1 : age / Duration;
        if (share > 1) return;
        float radius = Radius * Scale * (Growth.IsEmpty ? 1 : Growth.At(share));
        var color = Color * (Colors.IsEmpty ? Color.White : Colors.At(share)) * Look.Team;
        int rows = Dome ? c_Up : 1;
        for (int i = 0; i < c_Around; i++)
            for (int row = 0; row < rows; row++)
            {
                float a = i / (float)c_Around, b = (i + 1f) / c_Around, low = row / (float)rows, high = (row + 1f) / rows;
                canvas.Quad(Shape, At(a, high, radius), At(a, low, radius), At(b, low, radius), At(b, high, radius), color, share, new(a, high), new(b, low));
            }
    }

    Vector3 At(float around, float up, float radius)
    {
        var (sin, cos) = MathF.SinCos(around * MathF.Tau);
        var at = Object.Position;
        // Growth changes only the circle here; the height follows Scale alone.
        if (!Dome) return at + new Vector3(cos, 0, sin) * (radius * (1 + up * 0.06f)) + new Vector3(0, 0.03f + up * Height * Scale, 0);
        var (high, wide) = MathF.SinCos(up * MathF.PI / 2);
        // Radius cancels out, so the top stands at Height times scale and growth. At up = 1 wide
        // is about 0, closing the last row to a point.
        return at + new Vector3(cos * wide, high * Height / Radius, sin * wide) * radius;
    }
}
