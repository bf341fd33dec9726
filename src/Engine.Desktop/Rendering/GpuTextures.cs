using System.Runtime.CompilerServices;
using PawBrawl.Engine.Graphics;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Rendering;

/// <summary>Pictures in the graphics card's memory, uploaded when first shown and again when they changed. They go with the last who holds them.</summary>
public sealed unsafe class GpuTextures
{
    const int c_MinFilter = 0x2801, c_MagFilter = 0x2800, c_WrapS = 0x2802, c_WrapT = 0x2803, c_Linear = 0x2601, c_Nearest = 0x2600, c_Repeat = 0x2901, c_ClampToEdge = 0x812F;

    sealed class Entry
    {
        public uint Id;
        public int Version;
        public FrameTarget? Target;
        public (ETextureFilter, ETextureWrap) Sampling;
    }

    readonly ConditionalWeakTable<Texture, Entry> m_Entries = [];
    readonly List<(WeakReference<Texture> Texture, Entry Entry)> m_All = [];

    /// <summary>
    /// For tests: nobody knows what new memory of a card holds, though most drivers hand out zeros. Here it is magenta, so that
    /// what is shown before it was written can be seen.
    /// </summary>
    public static bool ShowsUnwritten { get; set; }

    /// <summary>A texture whose owner must write all that he shows of it.</summary>
    public static uint Blank(int width, int height, PixelFormat format)
    {
        if (!ShowsUnwritten) return Rlgl.LoadTexture(null, width, height, format, 1);
        var bytes = new byte[Raylib.GetPixelDataSize(width, height, format)];
        for (int i = 0; i < bytes.Length; i++) bytes[i] = (byte)(i % 4 == 1 ? 0 : 255);
        fixed (byte* p = bytes) return Rlgl.LoadTexture(p, width, height, format, 1);
    }

    public static void Smooth(uint texture)
    {
        Rlgl.TextureParameters(texture, c_MinFilter, c_Linear);
        Rlgl.TextureParameters(texture, c_MagFilter, c_Linear);
        Rlgl.TextureParameters(texture, c_WrapS, c_ClampToEdge);
        Rlgl.TextureParameters(texture, c_WrapT, c_ClampToEdge);
    }

    public static void Repeat(uint texture)
    {
        Rlgl.TextureParameters(texture, c_WrapS, c_Repeat);
        Rlgl.TextureParameters(texture, c_WrapT, c_Repeat);
    }

    /// <summary>The picture as Raylib draws it. A released one is plain white.</summary>
    public Texture2D Get(Texture texture) => new()
    {
        Id = IdOf(texture), Width = texture.Width, Height = texture.Height, Mipmaps = 1, Format = PixelFormat.UncompressedR8G8B8A8,
    };

    public uint IdOf(Texture texture) => texture == null ? Rlgl.GetTextureIdDefault() : EntryOf(texture).Id;

    public FrameTarget TargetOf(TargetTexture texture) => EntryOf(texture).Target!;

    /// <summary>A copy in bytes of what was drawn into a picture.</summary>
    public Texture Read(TargetTexture texture)
    {
        byte* pixels = (byte*)Rlgl.ReadTexturePixels(IdOf(texture), texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8);
        var copy = new Texture(texture.Width, texture.Height, new ReadOnlySpan<byte>(pixels, texture.Width * texture.Height * 4).ToArray());
        Raylib.MemFree(pixels);
        return copy;
    }

    /// <summary>Frees what was released or forgotten since the last call.</summary>
    public void Clean()
    {
        for (int i = m_All.Count - 1; i >= 0; i--)
        {
            var (reference, entry) = m_All[i];
            if (reference.TryGetTarget(out var texture) && !texture.IsDestroyed) continue;
            if (entry.Target != null) entry.Target.Unload(); else Rlgl.UnloadTexture(entry.Id);
            if (texture is not null) m_Entries.Remove(texture);
            m_All.RemoveAt(i);
        }
    }

    Entry EntryOf(Texture texture)
    {
        if (!m_Entries.TryGetValue(texture, out var entry))
        {
            entry = new Entry { Version = texture.Version };
            if (texture is TargetTexture) entry.Target = new FrameTarget(texture.Width, texture.Height);
            entry.Id = entry.Target?.Color ?? Upload(texture);
            SetSampling(entry, texture);
            m_Entries.Add(texture, entry);
            m_All.Add((new(texture), entry));
        }
        else if (entry.Version != texture.Version && entry.Target == null)
        {
            entry.Version = texture.Version;
            fixed (byte* p = texture.Pixels) Rlgl.UpdateTexture(entry.Id, 0, 0, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, p);
        }
        if (entry.Sampling != (texture.Filter, texture.Wrap)) SetSampling(entry, texture);
        return entry;
    }

    static uint Upload(Texture texture)
    {
        uint id;
        fixed (byte* p = texture.Pixels) id = Rlgl.LoadTexture(p, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, 1);
        return id;
    }

    static void SetSampling(Entry entry, Texture texture)
    {
        uint id = entry.Id;
        entry.Sampling = (texture.Filter, texture.Wrap);
        int filter = texture.Filter == ETextureFilter.Smooth ? c_Linear : c_Nearest, wrap = texture.Wrap == ETextureWrap.Repeat ? c_Repeat : c_ClampToEdge;
        Rlgl.TextureParameters(id, c_MinFilter, filter);
        Rlgl.TextureParameters(id, c_MagFilter, filter);
        Rlgl.TextureParameters(id, c_WrapS, wrap);
        Rlgl.TextureParameters(id, c_WrapT, wrap);
    }
}
