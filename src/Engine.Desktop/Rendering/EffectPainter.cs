/*
 * Collects the quads of visible effects on a canvas and sends them to the card in batches. Draw
 * runs once for the ground and once for the air; it lets each matching renderer write to the
 * shared canvas, and Submit uploads up to c_MostQuads at a time to the next buffer in the ring and
 * draws them run by run. All buffers share one index list, made in the constructor. Lights is
 * separate from this: it picks the effect lights that the scene's shaders receive.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Effects;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>Draws all effects of a view: one call for those on the ground, one for those in the air, one more for each picture.</summary>
public sealed unsafe class EffectPainter
{
    const int c_Lights = 4, c_MostQuads = 16_384;
    /// <summary>Used in turn, since the card may still draw from the last ones: two for a view, in two frames.</summary>
    const int c_Buffers = 4;
    const int c_Float = 0x1406, c_UnsignedByte = 0x1401;

    readonly ShaderProgram m_Shader = new("effect_vertex", "effect_fragment");
    readonly GpuTextures m_Textures;
    readonly Patterns m_Patterns;
    readonly EffectCanvas m_Canvas = new();
    readonly (uint Array, uint Corners)[] m_Buffers = new (uint, uint)[c_Buffers];
    readonly Vector4[] m_Lights = new Vector4[c_Lights * 2];
    readonly List<(Vector4 Place, Vector4 Light)> m_Found = [];
    int m_Buffer;

    public EffectPainter(GpuTextures textures, Patterns patterns)
    {
        (m_Textures, m_Patterns) = (textures, patterns);
        // Two triangles for each quad, from corners 0, 1, 2 and 2, 3, 0: for i = 3, 4, 5 the term
        // (i - 1) % 4 gives 2, 3, 0. The 16,384 quads have 65,536 corners, exactly as many as a
        // ushort can number, so c_MostQuads can't grow without wider indices.
        var indices = new ushort[c_MostQuads * 6];
        for (int quad = 0; quad < c_MostQuads; quad++)
            for (int i = 0; i < 6; i++) indices[quad * 6 + i] = (ushort)(quad * 4 + (i < 3 ? i : (i - 1) % 4));
        uint triangles;
        fixed (ushort* p = indices) triangles = Rlgl.LoadVertexBufferElement(p, indices.Length * sizeof(ushort), false);
        foreach (ref var buffer in m_Buffers.AsSpan())
        {
            buffer.Array = Rlgl.LoadVertexArray();
            Rlgl.EnableVertexArray(buffer.Array);
            buffer.Corners = Rlgl.LoadVertexBuffer(null, c_MostQuads * 4 * sizeof(EffectCorner), true);
            // The offsets must follow the layout of EffectCorner. They apply to the corner buffer
            // just loaded, which is still bound, and the vertex array remembers them together with
            // the index buffer.
            Attribute(0, 3, c_Float, false, 0);
            Attribute(1, 2, c_Float, false, 12);
            Attribute(2, 4, c_UnsignedByte, true, 20);
            Attribute(3, 2, c_Float, false, 24);
            Rlgl.EnableVertexBufferElement(triangles);
        }
        Rlgl.DisableVertexArray();
    }

    /// <summary>The strongest lights of effects, nearest to the middle of the picture first, as the scene's shaders take them.</summary>
    public ReadOnlySpan<Vector4> Lights(SceneView view, Visuals visuals)
    {
        m_Found.Clear();
        foreach (var renderer in visuals.Renderers)
            if (renderer is EffectLight light && light.Now is var now && now.Light != Vector4.Zero && view.Volume.Touches(light.Bounds.Centre, light.Bounds.Radius)) m_Found.Add(now);
        Array.Clear(m_Lights);
        for (int i = 0; i < c_Lights && m_Found.Count > 0; i++)
        {
            int best = 0;
            for (int k = 1; k < m_Found.Count; k++)
                if (Rank(m_Found[k], view.Focus) < Rank(m_Found[best], view.Focus)) best = k;
            (m_Lights[i * 2], m_Lights[i * 2 + 1]) = m_Found[best];
            m_Found.RemoveAt(best);
        }
        // This is the painter's own array, overwritten by the next call. Places without a light
        // stay zero.
        return m_Lights;

        // The lowest rank wins, and strength makes up for distance: a light of length 1 at 12
        // units ranks 12 - 10 = 2 and so beats one of length 0.1 at 4 units, which ranks 3.
        static float Rank((Vector4 Place, Vector4 Light) l, Vector3 focus) =>
            (new Vector3(l.Place.X, l.Place.Y, l.Place.Z) - focus).Length() - 10 * l.Light.Length();
    }

    public void Draw(SceneView view, Visuals visuals, bool onGround)
    {
        m_Canvas.Begin(view.Camera);
        foreach (var renderer in visuals.Renderers)
        {
            if (renderer is not EffectRenderer effect || effect.IsOnGround != onGround || !view.Camera.Sees(renderer.Object.Layer)) continue;
            var (centre, radius) = effect.Bounds;
            if (view.Volume.Touches(centre, radius)) effect.Draw(m_Canvas);
        }
        int quads = m_Canvas.Corners.Length / 4;
        for (int first = 0; first < quads; first += c_MostQuads) Submit(view, first, Math.Min(first + c_MostQuads, quads));
    }

    void Submit(SceneView view, int first, int end)
    {
        // Moves on with every batch, not every frame, so that a batch doesn't overwrite the
        // corners of the one just before it.
        var buffer = m_Buffers[m_Buffer = (m_Buffer + 1) % c_Buffers];
        fixed (EffectCorner* p = m_Canvas.Corners[(first * 4)..]) Rlgl.UpdateVertexBuffer(buffer.Corners, p, (end - first) * 4 * sizeof(EffectCorner), 0);

        Rlgl.DisableBackfaceCulling();
        // Effects are still tested against the depth of the scene but leave none of their own, or
        // a see-through quad would hide those drawn behind it later. The state set here is put
        // back at the end, for the passes that follow.
        Rlgl.DisableDepthMask();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        m_Shader.Use();
        m_Patterns.Give(m_Shader);
        m_Shader.Set("viewProjection", view.ViewProjection);
        Rlgl.EnableVertexArray(buffer.Array);
        var runs = m_Canvas.Runs;
        for (int i = 0; i < runs.Count; i++)
        {
            // Cuts the run to this batch and counts from the batch's start, as its corners lie at
            // the front of the buffer. With 20,000 quads and a second run from quad 17,500, the
            // second batch starts at 16,384: the first run gets 0 to 1,116 there and the second
            // 1,116 to 3,616.
            int from = Math.Max(runs[i].First / 4, first) - first, to = Math.Min(i + 1 < runs.Count ? runs[i + 1].First / 4 : end, end) - first;
            if (to <= from) continue;
            if (runs[i].Picture is { } picture) m_Shader.SetTexture("picture", 0, m_Textures.IdOf(picture));
            Rlgl.DrawVertexArrayElements(from * 6, (to - from) * 6, null);
            DrawCount.Add((to - from) * 2);
        }
        Rlgl.DisableVertexArray();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.DisableColorBlend();
        Rlgl.EnableDepthMask();
        Rlgl.EnableBackfaceCulling();
    }

    static void Attribute(uint slot, int parts, int type, bool normalized, int offset)
    {
        Rlgl.SetVertexAttribute(slot, parts, type, normalized, sizeof(EffectCorner), offset);
        Rlgl.EnableVertexAttribute(slot);
    }
}
