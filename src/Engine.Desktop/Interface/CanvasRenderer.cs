using System.Numerics;
using System.Runtime.CompilerServices;
using PawBrawl.Engine.Desktop.Rendering;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Interface.Drawing;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Interface;

/// <summary>
/// Shows all canvases over the finished picture of the world. A canvas is one buffer of quads, sent again only when it
/// changed, and usually one draw call. Add it after the world's painter.
/// </summary>
public sealed unsafe class CanvasRenderer : LoopSystem
{
    const int c_MinFilter = 0x2801, c_MagFilter = 0x2800, c_Nearest = 0x2600;
    const int c_One = 1, c_SourceAlpha = 0x302, c_OneMinusSourceAlpha = 0x303, c_Add = 0x8006;

    readonly UserInterface m_Interface;
    readonly GpuTextures m_Textures;
    readonly ShaderProgram m_Shader = new("interface_vertex", "interface_fragment");
    readonly ShaderProgram m_Fade = new("screen_vertex", "fade_fragment");
    readonly Dictionary<DrawList, QuadBuffer> m_Buffers = [];
    readonly uint m_Nothing = Rlgl.LoadVertexArray();
    readonly uint m_Atlas, m_Rows;
    FrameTarget? m_Aside;
    int m_SentRows, m_Generation;

    public CanvasRenderer(UserInterface ui, GpuTextures textures)
    {
        (m_Interface, m_Textures) = (ui, textures);
        ui.ReadClipboard = static () => Raylib.GetClipboardText_();
        ui.WriteClipboard = static text => Raylib.SetClipboardText(text);
        // All of it: the edges of letters look at what lies around them.
        fixed (byte* p = ui.Atlas.Pixels) m_Atlas = Rlgl.LoadTexture(p, FieldAtlas.c_Width, FieldAtlas.c_Height, PixelFormat.UncompressedGrayscale, 1);
        GpuTextures.Smooth(m_Atlas);
        m_Rows = GpuTextures.Blank(RowTable.c_Columns, RowTable.c_Rows, PixelFormat.UncompressedR32G32B32A32);
        Rlgl.TextureParameters(m_Rows, c_MinFilter, c_Nearest);
        Rlgl.TextureParameters(m_Rows, c_MagFilter, c_Nearest);
    }

    protected override void BeginFrame() => m_Interface.ScreenSize = Visuals.Current.ScreenSize;

    protected override void Draw()
    {
        var shown = m_Interface.Paint();
        if (shown.Count == 0) return;
        Upload();
        Rlgl.DisableDepthTest();
        Rlgl.DisableBackfaceCulling();
        Blend(c_SourceAlpha);
        foreach (var (canvas, list) in shown)
        {
            if (list.Steps.Count == 0 || PlaceOf(canvas.Root) is not { } place) continue;
            if (!m_Buffers.TryGetValue(list, out var buffer)) m_Buffers[list] = buffer = new QuadBuffer();
            buffer.Send(list);
            Draw(list, buffer, place);
        }
        Rlgl.DisableShader();
        Rlgl.DisableVertexArray();
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.EnableBackfaceCulling();
        Forget(shown);
    }

    void Draw(DrawList list, QuadBuffer buffer, in Matrix4x4 place)
    {
        // A picture that is new to the graphics card takes the place of the letters while it is sent.
        foreach (var step in list.Steps)
            if (step.Texture != null) m_Textures.IdOf(step.Texture);
        Use(place);
        foreach (var step in list.Steps)
        {
            if (step.Kind == EDrawStep.BeginFade) BeginAside(place);
            else if (step.Kind == EDrawStep.EndFade) EndAside(step.Opacity, place);
            else
            {
                if (step.Texture != null) m_Shader.SetTexture("picture", 2, m_Textures.IdOf(step.Texture));
                buffer.Draw(step.First, step.Count);
            }
        }
    }

    void Use(in Matrix4x4 place)
    {
        m_Shader.Use();
        m_Shader.Set("place", place);
        m_Shader.SetTexture("atlas", 0, m_Atlas);
        m_Shader.SetTexture("rows", 1, m_Rows);
    }

    /// <summary>From the canvas's units to the screen; none when it cannot be seen.</summary>
    Matrix4x4? PlaceOf(Canvas canvas)
    {
        if (canvas.Kind == ECanvas.World)
            return Visuals.Current.MainCamera is { } camera && camera.Sees(canvas.Object.Layer) ? canvas.Object.WorldMatrix * camera.View * camera.Projection : null;
        var size = m_Interface.ScreenSize;
        return canvas.Object.WorldMatrix * Matrix4x4.CreateScale(2 / size.X, 2 / size.Y, 0) * Matrix4x4.CreateTranslation(-1, -1, 0);
    }

    void BeginAside(in Matrix4x4 place)
    {
        var size = m_Interface.ScreenSize;
        FrameTarget.Fit(ref m_Aside, (int)size.X, (int)size.Y, deep: false).Begin();
        FrameTarget.Clear();
        Use(place);
    }

    void EndAside(float opacity, in Matrix4x4 place)
    {
        var size = m_Interface.ScreenSize;
        Rlgl.DisableFramebuffer();
        Rlgl.Viewport(0, 0, (int)size.X, (int)size.Y);
        Blend(c_One);
        m_Fade.Use();
        m_Fade.SetTexture("picture", 0, m_Aside!.Color);
        m_Fade.Set("opacity", opacity);
        Rlgl.EnableVertexArray(m_Nothing);
        Rlgl.DrawVertexArray(0, 3);
        DrawCount.Add(1);
        Blend(c_SourceAlpha);
        Use(place);
    }

    /// <summary>Keeps opacity right in pictures that are painted aside.</summary>
    static void Blend(int colourFactor)
    {
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendFactorsSeparate(colourFactor, c_OneMinusSourceAlpha, c_One, c_OneMinusSourceAlpha, c_Add, c_Add);
        Rlgl.SetBlendMode(BlendMode.CustomSeparate);
    }

    void Upload()
    {
        var (first, count) = m_Interface.Atlas.TakeChanges();
        if (count > 0)
            fixed (byte* p = m_Interface.Atlas.Pixels)
                Rlgl.UpdateTexture(m_Atlas, 0, first, FieldAtlas.c_Width, count, PixelFormat.UncompressedGrayscale, p + first * FieldAtlas.c_Width);
        var rows = m_Interface.Rows;
        if (m_Generation != rows.Generation) (m_Generation, m_SentRows) = (rows.Generation, 0);
        if (m_SentRows == rows.Count) return;
        fixed (Vector4* p = rows.Values)
            Rlgl.UpdateTexture(m_Rows, 0, m_SentRows, RowTable.c_Columns, rows.Count - m_SentRows, PixelFormat.UncompressedR32G32B32A32, p + m_SentRows * RowTable.c_Columns);
        m_SentRows = rows.Count;
    }

    void Forget(IReadOnlyList<(Canvas Canvas, DrawList List)> shown)
    {
        if (m_Buffers.Count <= shown.Count) return;
        foreach (var list in m_Buffers.Keys.Except(shown.Select(s => s.List)).ToArray())
        {
            m_Buffers[list].Unload();
            m_Buffers.Remove(list);
        }
    }

    /// <summary>The quads of one canvas in the graphics card's memory.</summary>
    sealed class QuadBuffer
    {
        static readonly int s_Size = Unsafe.SizeOf<Quad>();

        readonly uint m_Array = Rlgl.LoadVertexArray();
        uint m_Buffer;
        int m_Room, m_Version = -1;

        public void Send(DrawList list)
        {
            if (m_Version == list.Version) return;
            m_Version = list.Version;
            var quads = list.Quads;
            Rlgl.EnableVertexArray(m_Array);
            fixed (Quad* p = quads)
            {
                if (quads.Length > m_Room)
                {
                    if (m_Room > 0) Rlgl.UnloadVertexBuffer(m_Buffer);
                    m_Room = Math.Max(256, quads.Length * 3 / 2);
                    m_Buffer = Rlgl.LoadVertexBuffer(null, m_Room * s_Size, true);
                }
                Rlgl.UpdateVertexBuffer(m_Buffer, p, quads.Length * s_Size, 0);
            }
        }

        public void Draw(int first, int count)
        {
            Rlgl.EnableVertexArray(m_Array);
            Rlgl.EnableVertexBuffer(m_Buffer);
            for (uint slot = 0; slot < 8; slot++)
            {
                bool isColour = slot >= 4;
                int offset = first * s_Size + (isColour ? 64 + 4 * ((int)slot - 4) : 16 * (int)slot);
                Rlgl.SetVertexAttribute(slot, 4, isColour ? Rlgl.UNSIGNED_BYTE : Rlgl.FLOAT, isColour, s_Size, offset);
                Rlgl.EnableVertexAttribute(slot);
                Rlgl.SetVertexAttributeDivisor(slot, 1);
            }
            Rlgl.DrawVertexArrayInstanced(0, 6, count);
            DrawCount.Add(2 * count);
        }

        public void Unload()
        {
            Rlgl.UnloadVertexArray(m_Array);
            if (m_Room > 0) Rlgl.UnloadVertexBuffer(m_Buffer);
        }
    }
}
