using System.Numerics;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>What the sun sees of the place in view, as depths.</summary>
public sealed class ShadowMap
{
    const float c_Height = 40;
    const int c_CompareMode = 0x884C, c_CompareToReference = 0x884E;

    readonly int m_Size;
    readonly uint m_Frame;

    public ShadowMap(int size)
    {
        m_Size = size;
        m_Frame = Rlgl.LoadFramebuffer();
        Depth = Rlgl.LoadTextureDepth(size, size, false);
        // Shaders do not get depths but how much of a place lies before them, smoothed between texels.
        GpuTextures.Smooth(Depth);
        Gl.SetTexture(Depth, c_CompareMode, c_CompareToReference);
        Rlgl.FramebufferAttach(m_Frame, Depth, FramebufferAttachType.Depth, FramebufferAttachTextureType.Texture2D, 0);
        // Nobody looks at its colours, but some drivers refuse a picture that has none.
        uint colour = GpuTextures.Blank(size, size, PixelFormat.UncompressedGrayscale);
        Rlgl.FramebufferAttach(m_Frame, colour, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        if (!Rlgl.FramebufferComplete(m_Frame)) throw new InvalidOperationException("The graphics card refuses a picture for shadows.");
    }

    public uint Depth { get; }

    /// <summary>From the world to the map.</summary>
    public Matrix4x4 Matrix { get; private set; }

    /// <param name="sun">Towards the sun.</param>
    /// <param name="width">Of the lit place, in units.</param>
    public void Begin(Vector3 centre, float width, Vector3 sun)
    {
        var right = Vector3.Normalize(Vector3.Cross(Vector3.UnitY, sun));
        var up = Vector3.Cross(sun, right);
        // Whole texels, or the shadows' edges crawl when the camera moves.
        float texel = width / m_Size;
        centre += right * Snap(Vector3.Dot(centre, right), texel) + up * Snap(Vector3.Dot(centre, up), texel);
        var view = Matrix4x4.CreateLookAt(centre + sun * c_Height, centre, up);
        float near = 2, far = c_Height * 2;
        Matrix = view * new Matrix4x4(2 / width, 0, 0, 0, 0, 2 / width, 0, 0, 0, 0, -2 / (far - near), 0, 0, 0, -(far + near) / (far - near), 1);
        Rlgl.EnableFramebuffer(m_Frame);
        Rlgl.Viewport(0, 0, m_Size, m_Size);
        Rlgl.ClearScreenBuffers();
    }

    static float Snap(float along, float texel) => MathF.Round(along / texel) * texel - along;
}
