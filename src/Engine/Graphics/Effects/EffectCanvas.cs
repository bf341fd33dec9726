using System.Numerics;
using System.Runtime.InteropServices;

namespace PawBrawl.Engine.Graphics.Effects;

/// <summary>A corner of an effect's quad, laid out as the graphics card reads it.</summary>
[StructLayout(LayoutKind.Sequential, Pack = 1)]
public struct EffectCorner
{
    public Vector3 Position;
    public Vector2 Uv;
    public uint Color;

    /// <summary>An <see cref="EShape"/>.</summary>
    public float Shape;

    /// <summary>Means something else to each shape; mostly how far its life has run, 0 to 1.</summary>
    public float Phase;
}

/// <summary>A corner of a shape made by code.</summary>
public readonly record struct EffectPoint(Vector3 Position, Vector2 Uv, Color Color);

/// <summary>Takes the quads of all effects of a view, to be drawn in few calls.</summary>
public sealed class EffectCanvas
{
    /// <summary>Quads that show the same picture, or none.</summary>
    public readonly record struct Run(int First, Texture? Picture);

    EffectCorner[] m_Corners = new EffectCorner[4096];
    int m_Count;

    public ReadOnlySpan<EffectCorner> Corners => m_Corners.AsSpan(0, m_Count);
    public List<Run> Runs { get; } = [];

    /// <summary>Where the viewer stands and what is right and up in the picture.</summary>
    public Vector3 Eye { get; private set; }
    public Vector3 Right { get; private set; }
    public Vector3 Up { get; private set; }

    public void Begin(Camera camera)
    {
        (Eye, Right, Up) = (camera.Object.Position, camera.Object.Right, camera.Object.Up);
        m_Count = 0;
        Runs.Clear();
    }

    /// <summary>Lies on the ground, turned by radians.</summary>
    public void Flat(EShape shape, Vector3 at, float radius, Color color, float turn = 0, float phase = 0, float stretch = 1)
    {
        var (sin, cos) = MathF.SinCos(turn);
        var x = new Vector3(cos, 0, -sin) * radius;
        var z = new Vector3(sin, 0, cos) * (radius * stretch);
        Quad(shape, at - x - z, at - x + z, at + x + z, at + x - z, color, phase);
    }

    /// <summary>
    /// Faces the viewer, rolled by radians. It is drawn a little nearer and smaller, which looks the same but keeps the
    /// ground and what stands in the middle from cutting it in half.
    /// </summary>
    public void Card(EShape shape, Vector3 at, float radius, Color color, float roll = 0, float phase = 0, float stretch = 1)
    {
        const float c_Nearer = 1.2f;
        var towards = Eye - at;
        float share = MathF.Min(c_Nearer * radius / MathF.Max(towards.Length(), 0.001f), 0.5f);
        (at, radius) = (at + towards * share, radius * (1 - share));
        var (sin, cos) = MathF.SinCos(roll);
        var x = (Right * cos + Up * sin) * radius;
        var y = (Up * cos - Right * sin) * (radius * stretch);
        Quad(shape, at - x + y, at - x - y, at + x - y, at + x + y, color, phase);
    }

    /// <summary>Faces the viewer and stretches along a direction of the world.</summary>
    public void Streak(EShape shape, Vector3 at, float radius, Color color, Vector3 along, float phase = 0)
    {
        var side = Vector3.Cross(along, Eye - at);
        float length = side.Length();
        if (length < 1e-5f) { Card(shape, at, radius, color, 0, phase); return; }
        side *= radius / length;
        Quad(shape, at - side + along, at - side - along, at + side - along, at + side + along, color, phase);
    }

    /// <summary>Corners around the edge, beginning at the top left of the shape.</summary>
    public void Quad(EShape shape, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Color color, float phase = 0) =>
        Quad(shape, a, b, c, d, color, phase, Vector2.Zero, Vector2.One);

    public void Quad(EShape shape, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Color color, float phase, Vector2 uvFrom, Vector2 uvTo)
    {
        if (color.A <= 0) return;
        if (Runs.Count == 0 || Runs[^1].Picture != null) Runs.Add(new(m_Count, null));
        Add(shape, a, b, c, d, color, phase, uvFrom, uvTo);
    }

    /// <summary>A picture over four corners. Pictures of the same texture in a row cost one call.</summary>
    public void Picture(Texture picture, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Color color, Vector2 uvFrom, Vector2 uvTo)
    {
        if (color.A <= 0) return;
        if (Runs.Count == 0 || !ReferenceEquals(Runs[^1].Picture, picture)) Runs.Add(new(m_Count, picture));
        Add(EShape.Picture, a, b, c, d, color, 0, uvFrom, uvTo);
    }

    /// <summary>A part of a picture, with a colour at each corner.</summary>
    public void Triangle(Texture picture, in EffectPoint a, in EffectPoint b, in EffectPoint c)
    {
        if (Runs.Count == 0 || !ReferenceEquals(Runs[^1].Picture, picture)) Runs.Add(new(m_Count, picture));
        if (m_Count + 4 > m_Corners.Length) Array.Resize(ref m_Corners, m_Corners.Length * 2);
        foreach (ref readonly var corner in (ReadOnlySpan<EffectPoint>)[a, b, c, c])       // half of the quad has no size
            m_Corners[m_Count++] = new() { Position = corner.Position, Uv = corner.Uv, Color = Pack(corner.Color), Shape = (float)EShape.Picture };
    }

    void Add(EShape shape, Vector3 a, Vector3 b, Vector3 c, Vector3 d, Color color, float phase, Vector2 from, Vector2 to)
    {
        if (m_Count + 4 > m_Corners.Length) Array.Resize(ref m_Corners, m_Corners.Length * 2);
        uint packed = Pack(color);
        m_Corners[m_Count++] = new() { Position = a, Uv = from, Color = packed, Shape = (float)shape, Phase = phase };
        m_Corners[m_Count++] = new() { Position = b, Uv = new(from.X, to.Y), Color = packed, Shape = (float)shape, Phase = phase };
        m_Corners[m_Count++] = new() { Position = c, Uv = to, Color = packed, Shape = (float)shape, Phase = phase };
        m_Corners[m_Count++] = new() { Position = d, Uv = new(to.X, from.Y), Color = packed, Shape = (float)shape, Phase = phase };
    }

    static uint Pack(Color c) => Byte(c.R) | Byte(c.G) << 8 | Byte(c.B) << 16 | Byte(c.A) << 24;
    static uint Byte(float v) => (uint)(Math.Clamp(v, 0, 1) * 255 + 0.5f);
}
