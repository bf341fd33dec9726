/*
 * Turns finished atlases into files: PNG pictures, C# classes and JSON text. The packer hands over
 * rects that are shares of the page already, while the manual packer hands over trees of nodes in
 * pixels, which are divided by the page's side here. Both kinds of class pass through WriteScript,
 * which writes head and end around the fields that AddEntry adds, one for each sprite. Folders and
 * names of the text files come from the static settings, so these have to be set before a run.
 */
using System.Globalization;
using System.Text;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Pictures;

/// <summary>The files: the picture, a class with the sprites' places, and a list of frames.</summary>
public static partial class AtlasMaker
{
    const string c_Fine = "0.00000", c_Coarse = "0.000";

    public static void ExportTextureAsPNG(Texture texture, string path) => ExportBytes(ImageFile.EncodePng(texture), path);

    public static void ExportBytes(byte[] bytes, string path) => IO.SaveFile(Path.GetDirectoryName(path)!, Path.GetFileName(path), bytes);

    public static void ExportAtlasAsScriptCS(Rect[] rects, List<Texture> textures) => WriteScript(FileName, text => ExportRectsAsScriptCS(text, rects, textures));

    /// <summary>
    /// Pairs by index: rects[i] belongs to textures[i], so both need the same order and the
    /// textures may not be fewer.
    /// </summary>
    public static void ExportRectsAsScriptCS(StringBuilder text, Rect[] rects, List<Texture> textures)
    {
        for (int i = 0; i < rects.Length; i++) AddEntry(text, textures[i].Name, rects[i], c_Fine);
    }

    public static void ExportAtlasAsJson(Rect[] rects, List<Texture> textures)
    {
        var text = new StringBuilder("{\"frames\": {\n\n");
        ExportRectsAsJson(text, rects, textures, FileName + ".png");
        IO.SaveFile($"{IO.DataPath}/{TexPathOut}/{FileName}", FileName + ".txt", text.ToString(), Encoding.UTF8);
    }

    /// <param name="image">The file they lie on.</param>
    public static void ExportRectsAsJson(StringBuilder text, Rect[] rects, List<Texture> textures, string image)
    {
        // The last entry closes the frames object too, with a second brace, so there has to be at
        // least one rect; MakeAtlasPackTexture returns earlier when there is none.
        for (int i = 0; i < rects.Length; i++)
        {
            // Shares become pixels of a page of SizeMax, the size that the meta block gives as
            // well: with 2048 a share of .25 becomes 512.
            var (x, y, width, height) = (Pixels(rects[i].X), Pixels(rects[i].Y), Pixels(rects[i].Width), Pixels(rects[i].Height));
            text.Append(CultureInfo.InvariantCulture, $$"""
                "{{textures[i].Name}}":
                {
                	"frame": {"x":0,"y":0,"w":{{width}},"h":{{height}}},
                	"rotated": false,
                	"trimmed": false,
                	"spriteSourceSize": {"x":{{x}},"y":{{y}},"w":{{width}},"h":{{height}}},
                	"sourceSize": {"w":{{width}},"h":{{height}}}
                {{(i < rects.Length - 1 ? "}," : "}},")}}

                """);
        }
        text.Append(CultureInfo.InvariantCulture, $$"""
            "meta": {
            	"app": "AtlasMaker",
            	"version": "1.0",
            	"image": "{{image}}",
            	"format": "RGBA8888",
            	"size": {"w":{{SizeMax}},"h":{{SizeMax}}},
            	"scale": "1",
            	"smartupdate": "Inexisting"
            }
            }
            """);
    }

    /// <summary>Whole ones. A share such as 32/194 comes back a hair too small.</summary>
    static int Pixels(float share) => (int)(share * SizeMax + .01f);

    /// <summary>The entries of a page.</summary>
    /// <param name="side">Pixels of the page.</param>
    public static void ExportNode(StringBuilder text, SNode page, List<STexture> textures, float side)
    {
        foreach (var node in page.All.Where(node => node.Full))
        {
            var sprite = textures[node.Texture].Texture;
            // The size is the sprite's own, as the node may include padding: 30 pixels on a page
            // of 64 become 0.469f.
            AddEntry(text, sprite.Name, new(node.Rect.X / side, node.Rect.Y / side, sprite.Width / side, sprite.Height / side), c_Coarse);
        }
    }

    /// <summary>A picture and a class for each page. Where there are several, they are numbered from 01, the first picture keeps its name.</summary>
    static void ExportManual(List<Texture> pictures, List<SNode> pages, List<STexture> textures, string path)
    {
        for (int i = 0; i < pages.Count; i++)
        {
            string number = pages.Count == 1 ? "" : $"{i + 1:00}";
            var (page, side) = (pages[i], pictures[i].Width);
            WriteScript(FileName + number, text => ExportNode(text, page, textures, side));
            // For a path that ends in Set.png the second picture ends in Set02.png.
            ExportTextureAsPNG(pictures[i], i == 0 ? path : Path.ChangeExtension(path, null) + number + Path.GetExtension(path));
        }
    }

    /// <summary>
    /// A hyphen may not stand in a C# name and becomes an underscore; other characters stay as they
    /// are. The invariant culture keeps the decimal point, since a comma would split the arguments.
    /// </summary>
    static void AddEntry(StringBuilder text, string sprite, Rect r, string digits)
    {
        string Number(float value) => value.ToString(digits, CultureInfo.InvariantCulture) + "f";
        text.Append($"\tpublic static {Class} {sprite.Replace('-', '_')} = new {Class}({Number(r.X)}, {Number(r.Y)}, {Number(r.Width)}, {Number(r.Height)});\n");
    }

    /// <summary>
    /// The entries are public static fields, which AtlasDescriptor finds by reflection as long as
    /// their type is SpriteData. The name is written unchanged, so it has to be valid for a class.
    /// </summary>
    static void WriteScript(string name, Action<StringBuilder> addEntries)
    {
        var text = new StringBuilder($"using {typeof(SpriteData).Namespace};\npublic class {name}\n{{\n");
        addEntries(text);
        IO.SaveFile($"{IO.DataPath}/{ScriptPathOut}", name + ".cs", text.Append('}').ToString(), Encoding.UTF8);
    }
}
