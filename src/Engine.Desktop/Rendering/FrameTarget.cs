using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>A picture that passes draw into, clear at first.</summary>
public sealed class FrameTarget
{
    readonly uint m_Frame;

    /// <param name="deep">Whether near things hide far ones in it.</param>
    public FrameTarget(int width, int height, bool deep = true)
    {
        (Width, Height) = (width, height);
        uint before = Rlgl.GetActiveFramebuffer();
        m_Frame = Rlgl.LoadFramebuffer();
        Color = GpuTextures.Blank(width, height, PixelFormat.UncompressedR8G8B8A8);
        GpuTextures.Smooth(Color);
        Rlgl.FramebufferAttach(m_Frame, Color, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (deep) Rlgl.FramebufferAttach(m_Frame, Rlgl.LoadTextureDepth(width, height, true), FramebufferAttachType.Depth, FramebufferAttachTextureType.Renderbuffer, 0);
        if (!Rlgl.FramebufferComplete(m_Frame)) throw new InvalidOperationException($"The graphics card refuses a picture of {width} x {height}.");
        Rlgl.EnableFramebuffer(m_Frame);
        Clear();
        Rlgl.EnableFramebuffer(before);
    }

    public int Width { get; }
    public int Height { get; }

    /// <summary>The picture as a texture.</summary>
    public uint Color { get; }

    /// <summary>Makes one, or a new one when the size has changed.</summary>
    public static FrameTarget Fit(ref FrameTarget? target, int width, int height, bool deep = true)
    {
        if (target != null && target.Width == width && target.Height == height) return target;
        var old = target;
        target = new FrameTarget(width, height, deep); // may fail: the old one lives until then
        old?.Unload();
        return target;
    }

    public void Begin()
    {
        Rlgl.EnableFramebuffer(m_Frame);
        Rlgl.Viewport(0, 0, Width, Height);
    }

    /// <summary>Makes the picture that is drawn into see-through and empty.</summary>
    public static void Clear()
    {
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
    }

    public void Unload()
    {
        Rlgl.UnloadFramebuffer(m_Frame); // takes its depth along
        Rlgl.UnloadTexture(Color);
    }
}
