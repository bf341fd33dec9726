/*
 * Packs sprites by a tree of rectangles for each page. Process turns the sprites into requests
 * sorted by name, and Place puts them one by one into the first page with room, growing the last
 * page or adding one when there is none. Only when all are placed are the pictures created, since
 * pages may grow until then. WriteInAtlas then draws each tree and stores page and offset in the
 * STexture objects, and the export reads the same trees. Coordinates count from the lower left
 * corner.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Services.Pictures;

/// <summary>The manual packer: every sprite splits what is free into two, and a full page doubles until it may grow no more.</summary>
public static partial class AtlasMaker
{
    public static Texture? MakeAtlasManual(List<Texture> textures, string path)
    {
        Process([.. textures.Select(texture => new STexture(texture))], export: true, out var first, path);
        return first;
    }

    /// <summary>Lays the sprites on pages and notes in them where they are.</summary>
    /// <param name="export">Writes the files as well.</param>
    public static List<Texture>? Process(List<STexture> textures, bool export, out Texture? firstPage, string path)
    {
        firstPage = null;
        if (textures.Count == 0)
        {
            TQLog.Log("Tools", "AtlasMaker::Process : no texture selected");
            return null;
        }
        // The index is taken before sorting, so TexInd still points into the unsorted list.
        // Padding is added once to each side length, not at both ends: 30 x 50 with a padding of 2
        // asks for 32 x 52, and a first page for it gets a side of 64.
        var requests = textures.Select((sprite, i) =>
        {
            int padding = IsPadded(sprite.Texture.Width, sprite.Texture.Height) ? Padding : 0;
            return new SIndex(i, sprite.Texture.Width + padding, sprite.Texture.Height + padding, sprite.Texture.Name);
        }).OrderBy(request => request.Name, StringComparer.CurrentCulture).ToList();

        List<SNode> pages = [];
        CreateAtlas(pages, SideFor(requests[0]));
        foreach (var request in requests) Place(pages, request, textures);

        // Format is a static setting, so this change also holds for later runs.
        if (export && Format is not (ETextureFormat.ARGB32 or ETextureFormat.RGB24)) Format = ETextureFormat.ARGB32;
        var pictures = pages.ConvertAll(static page => new Texture((int)page.Rect.Width, (int)page.Rect.Height));
        for (int i = 0; i < pages.Count; i++)
        {
            WriteInAtlas(pictures, i, pages[i], textures);
            // Has to follow the drawing, which copies the sprites' opacity and clears frames.
            if (Format == ETextureFormat.RGB24) Tex.SetPixels(pictures[i], Array.ConvertAll(Tex.GetPixels(pictures[i]), static pixel => pixel with { A = 1 }));
            pictures[i].Apply();
        }
        if (export) ExportManual(pictures, pages, textures, path);
        firstPage = pictures[0];
        firstPage.Filter = ETextureFilter.Nearest;
        return pictures;
    }

    /// <summary>Adds an empty page.</summary>
    public static void CreateAtlas(List<SNode> pages, int size) => pages.Add(new(new(0, 0, size, size)));

    /// <summary>Finds a place in a part of a page.</summary>
    public static bool InsertTexture(SNode node, SIndex request, List<STexture> textures)
    {
        var texture = textures[request.TexInd].Texture;
        // Compares with the bare sprite, not with the padded request, so a sprite may use a gap
        // that lacks room for all its padding: 62 pixels with a padding of 4 still fit into 64.
        // Since a split comes only after this test, a failed search leaves the tree as it was.
        if (node.Full || node.Rect.Width < texture.Width || node.Rect.Height < texture.Height) return false;
        if (node.Children.Length > 0) return InsertTexture(node.Children[0], request, textures) || InsertTexture(node.Children[1], request, textures);
        // Cuts height first, then width, and goes on in the first child. A request of 32 x 20 in a
        // free 64 x 64 leaves 64 x 44 above and 32 x 20 to the right.
        if (node.Rect.Height > request.Height)
        {
            SplitHeight(node, request.Height);
            return InsertTexture(node.Children[0], request, textures);
        }
        if (node.Rect.Width > request.Width)
        {
            SplitWidth(node, request.Width);
            return InsertTexture(node.Children[0], request, textures);
        }
        node.Texture = request.TexInd;
        // Moves only this node's rect, so that its corner becomes the sprite's offset; the
        // neighbours keep theirs.
        if (IsPadded(request.Width, request.Height)) node.Rect = MoveInside(node.Rect, texture);
        return true;
    }

    /// <summary>A page twice as large, with the old one in its lower left corner.</summary>
    /// <returns>False when it may not grow.</returns>
    public static bool GrowAtlas(SNode node, out SNode grown)
    {
        var (width, height) = (node.Rect.Width, node.Rect.Height);
        grown = new(default);
        if (width >= SizeMax) return false;
        // The old tree becomes a child with its coordinates unchanged, so no sprite has to move
        // and its gaps stay usable. From a side of 64 come a free 64 x 64 to the right and a free
        // 128 x 64 above.
        var below = new SNode(new(0, 0, 2 * width, height)) { Children = [node, new(new(width, 0, width, height))] };
        grown = new(new(0, 0, 2 * width, 2 * width)) { Children = [below, new(new(0, height, 2 * width, 2 * width - height))] };
        return true;
    }

    /// <summary>
    /// The first child is the lower one and gets exactly the size asked for. The caller makes sure
    /// that the node is higher, so the rest is not empty.
    /// </summary>
    public static void SplitHeight(SNode node, float size)
    {
        var r = node.Rect;
        node.Children = [new(r with { Height = size }), new(r with { Y = r.Y + size, Height = r.Height - size })];
    }

    public static void SplitWidth(SNode node, float size)
    {
        var r = node.Rect;
        node.Children = [new(r with { Width = size }), new(r with { X = r.X + size, Width = r.Width - size })];
    }

    /// <summary>Draws a page and notes in its sprites where they lie.</summary>
    public static void WriteInAtlas(List<Texture> pictures, int index, SNode page, List<STexture> textures)
    {
        List<STexture> sprites = [];
        foreach (var node in page.All.Where(node => node.Full))
        {
            // STexture is a class, so the caller sees these values in its own list.
            var sprite = textures[node.Texture];
            (sprite.Atlas, sprite.Offset) = (index, new Vector2(node.Rect.X, node.Rect.Y));
            sprites.Add(sprite);
        }
        // All frames come first: where room was scarce, they reach into neighbours.
        foreach (var sprite in sprites)
            if (IsPadded(sprite.Texture.Width, sprite.Texture.Height)) ClearFrame(pictures[index], (int)sprite.Offset.X, (int)sprite.Offset.Y, sprite.Texture.Width, sprite.Texture.Height);
        foreach (var sprite in sprites) Copy(sprite.Texture, pictures[index], (int)sprite.Offset.X, (int)sprite.Offset.Y);
    }

    /// <summary>
    /// Only a sprite whose smaller side reaches SizeMax goes without padding.
    /// </summary>
    static bool IsPadded(int width, int height) => Padding > 0 && Math.Min(width, height) < SizeMax;

    /// <summary>No further than there is room, or it would be cut off or cover a neighbour.</summary>
    static Rect MoveInside(Rect r, Texture sprite)
    {
        // With 31 pixels for a sprite of 30 and a PaddingHalfSize of 2 it moves by 1.
        // InsertTexture has checked that the sprite fits, so the room is not negative.
        float x = Math.Min(PaddingHalfSize, r.Width - sprite.Width), y = Math.Min(PaddingHalfSize, r.Height - sprite.Height);
        return new(r.X + x, r.Y + y, r.Width - x, r.Height - y);
    }

    static int SideFor(SIndex request) => SupOrEgalPow2(Math.Max(request.Width, request.Height));

    /// <summary>
    /// Only the last page grows, and only once for a request. If there is no place even then, an
    /// error is logged and the sprite keeps the Atlas value it had.
    /// </summary>
    static void Place(List<SNode> pages, SIndex request, List<STexture> textures)
    {
        if (pages.Exists(page => InsertTexture(page, request, textures))) return;
        if (GrowAtlas(pages[^1], out var grown)) pages[^1] = grown;
        else CreateAtlas(pages, SideFor(request));
        if (!InsertTexture(pages[^1], request, textures)) TQLog.Error("Error in InsertTexture");
    }

    /// <summary>Two transparent pixels around a sprite, without the outermost corners.</summary>
    static void ClearFrame(Texture page, int x, int y, int width, int height)
    {
        // A sprite of 10 x 10 at 20, 20 clears rows 18, 19, 30 and 31 from column 19 to 30; the
        // second loop does the same for the columns.
        for (int i = -1; i <= width; i++)
            foreach (int row in (ReadOnlySpan<int>)[-2, -1, height, height + 1]) ClearPixel(page, x + i, y + row);
        for (int i = -1; i <= height; i++)
            foreach (int column in (ReadOnlySpan<int>)[-2, -1, width, width + 1]) ClearPixel(page, x + column, y + i);
    }

    static void ClearPixel(Texture page, int x, int y)
    {
        // Frames at the edge reach beyond the page, and those pixels are skipped. Here y counts
        // from the bottom but rows from the top, as in Copy: on a page 64 high, y 0 is row 63.
        if (x >= 0 && y >= 0 && x < page.Width && y < page.Height) page[x, page.Height - 1 - y] = new(0, 0, 0, 0);
    }
}
