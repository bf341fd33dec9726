using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Pictures;

/// <summary>Blends pictures in a way that is set once, and keeps the last as a file if asked. Waits for its first user.</summary>
public sealed class TextureBlender : TQObject
{
    Texture? m_OutputTexture;

    public EBlendFactor SrcFactor { get; set; } = EBlendFactor.SrcAlpha;
    public EBlendFactor DstFactor { get; set; } = EBlendFactor.InvSrcAlpha;

    public Texture BlendTextures(Texture t1, Texture t2) => Tex.BlendTextures(t1, t2, SrcFactor, DstFactor)!;

    public void BlendAndSaveTextures(Texture t1, Texture t2, string folder, string fileName)
    {
        m_OutputTexture = BlendTextures(t1, t2);
        SaveFile(folder, fileName);
    }

    /// <summary>Writes what <see cref="BlendAndSaveTextures"/> made last, as PNG.</summary>
    public void SaveFile(string folder, string fileName)
    {
        if (m_OutputTexture != null) IO.SaveFile(folder, fileName, m_OutputTexture);
        else TQLog.Error("TextureBlender.SaveFile - OutputTexture is still null");
    }

    public Color[] GetPixels(Texture texture, int width, int height) => Tex.GetPixels(texture, width, height);
    public Color ProcessColor(Color input, Color src, Color dst, EBlendFactor factor) => Tex.ProcessColor(input, src, dst, factor);
}
