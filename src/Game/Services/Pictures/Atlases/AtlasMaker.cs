using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Pictures;

/// <summary>
/// Joins sprites to one picture and writes what <see cref="ModifyUV"/> needs to find them there. The settings hold for all
/// runs; folders are inside the program's data folder. Waits for its first user.
/// </summary>
public static partial class AtlasMaker
{
    /// <summary>Longest side of a page.</summary>
    public static int SizeMax { get; set; } = 2048;

    /// <summary>Pixels kept free beside each sprite.</summary>
    public static int Padding { get; set; }

    /// <summary>Pixels by which a sprite moves into what is kept free, up and to the right. Manual packer only.</summary>
    public static int PaddingHalfSize { get; set; }

    /// <summary>Pixels that each sprite loses at every side. Not with the manual packer.</summary>
    public static int MarginNibbling { get; set; }

    /// <summary>More of the same.</summary>
    public static int OverScale { get; set; }

    public static ETextureFormat Format { get; set; } = ETextureFormat.ARGB32;
    public static string TexPathOut { get; set; } = "";
    public static string ScriptPathOut { get; set; } = "";

    /// <summary>Of every file, and of the class in it.</summary>
    public static string FileName { get; set; } = "FileName";

    /// <summary>The class of its entries.</summary>
    public static string Class { get; set; } = nameof(SpriteData);

    /// <summary>One page on which all find room; else as many as it takes, by the manual packer.</summary>
    public static bool UsePackTexture { get; set; } = true;

    public static bool ExportAsScript { get; set; } = true;
    public static bool ExportAsJson { get; set; }

    /// <param name="textures">Only textures.</param>
    /// <returns>The first page.</returns>
    public static Texture? MakeAtlas(IReadOnlyList<object> textures) => MakeAtlas(textures, ComputePath());

    public static Texture? MakeAtlas(IReadOnlyList<object> textures, string path)
    {
        var sorted = SortTextures(textures);
        return UsePackTexture ? MakeAtlasPackTexture(sorted, path) : MakeAtlasManual(sorted, path);
    }

    /// <summary>The picture's file. Its folder is there afterwards.</summary>
    public static string ComputePath()
    {
        string folder = $"{IO.DataPath}/{TexPathOut}", path = $"{folder}{(folder.EndsWith('/') ? "" : "/")}{FileName}/{FileName}.png";
        IO.CreateDirectory(path);
        return path;
    }

    /// <summary>By name.</summary>
    public static List<Texture> SortTextures(IReadOnlyList<object> textures) => [.. textures.Cast<Texture>().OrderBy(texture => texture.Name, StringComparer.CurrentCulture)];

    public static Texture MakeAtlasPackTexture(List<Texture> textures, string path)
    {
        var atlas = TexturePacker.Pack(textures, Padding, SizeMax, out var rects);
        if (rects.Length == 0 || rects.Length != textures.Count)
        {
            TQLog.Error($"MakeAtlasPackTexture fails: {rects.Length} / {textures.Count}");
            return atlas;
        }
        ExportTextureAsPNG(atlas, path);
        float width = atlas.Width, height = atlas.Height;
        NibbleMargin(rects, MarginNibbling / width, MarginNibbling / height, OverScale / width, OverScale / height);
        if (ExportAsScript) ExportAtlasAsScriptCS(rects, textures);
        if (ExportAsJson) ExportAtlasAsJson(rects, textures);
        return atlas;
    }

    /// <summary>Makes each smaller at all sides.</summary>
    public static void NibbleMargin(Rect[] rects, float marginX, float marginY, float overScaleX, float overScaleY)
    {
        float x = marginX + overScaleX, y = marginY + overScaleY;
        for (int i = 0; i < rects.Length; i++) rects[i] = new(rects[i].X + x, rects[i].Y + y, rects[i].Width - 2 * x, rects[i].Height - 2 * y);
    }

    /// <summary>The smallest power of two that is not below the number.</summary>
    public static int SupOrEgalPow2(int n) => (int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)Math.Max(n, 1));

    /// <summary>Copies a picture into a larger one. What lies outside is left out.</summary>
    /// <param name="x">Of its lower left corner, like y.</param>
    internal static void Copy(Texture from, Texture into, int x, int y)
    {
        const int bytes = 4;
        int width = Math.Min(from.Width, into.Width - x);
        for (int row = 0; row < from.Height && width > 0; row++)
            if (into.Height - y - from.Height + row is >= 0 and var to && to < into.Height)
                from.Pixels.AsSpan(row * from.Width * bytes, width * bytes).CopyTo(into.Pixels.AsSpan((to * into.Width + x) * bytes));
    }
}
