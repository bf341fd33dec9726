using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>A picture with depth that passes draw into.</summary>
public sealed unsafe class FrameTarget
{
    readonly uint m_Frame, m_Depth;

    public FrameTarget(int width, int height, bool smooth = true)
    {
        (Width, Height) = (width, height);
        m_Frame = Rlgl.LoadFramebuffer();
        Color = Rlgl.LoadTexture(null, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        if (smooth) GpuTextures.Smooth(Color);
        m_Depth = Rlgl.LoadTextureDepth(width, height, true);
        Rlgl.FramebufferAttach(m_Frame, Color, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        Rlgl.FramebufferAttach(m_Frame, m_Depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        if (!Rlgl.FramebufferComplete(m_Frame)) throw new InvalidOperationException($"The graphics card refuses a picture of {width} x {height}.");
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The picture as a texture.</summary>
    public uint Color { get; }

    public void Begin()
    {
        Rlgl.EnableFramebuffer(m_Frame);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    public void Unload()
    {
        Rlgl.UnloadFramebuffer(m_Frame); // takes its depth along
        Rlgl.UnloadTexture(Color);
    }
}
