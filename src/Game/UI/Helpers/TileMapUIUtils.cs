using PawBrawl.Engine.Interface;

namespace PawBrawl.UI.Helpers;

/// <summary>Dresses a grid of images so that the paths drawn in it join up.</summary>
public static class TileMapUIUtils
{
    const int c_Plain = 5;

    /// <summary>Left and up to right and down; each is a bit of the mask.</summary>
    static readonly (int X, int Y)[] s_Neighbours = [(-1, -1), (0, -1), (1, -1), (-1, 0), (1, 0), (-1, 1), (0, 1), (1, 1)];

    /// <summary>Tile, degrees and width for the masks that have one of their own.</summary>
    static readonly (int Sprite, float Turn, float Scale, int[] Masks)[] s_Tiles =
    [
        (0, 0, 1, [11, 15, 43, 47]), (0, 90, 1, [104, 105, 232, 233]), (0, 180, 1, [208, 212, 240, 244]), (0, -90, 1, [22, 23, 150, 151]),
        (1, 0, 1, [2, 3, 6, 7, 162, 163, 166, 167]), (1, 90, 1, [8, 9, 40, 41, 140, 141, 172, 173]),
        (1, 180, 1, [64, 69, 96, 101, 192, 197, 224, 229]), (1, -90, 1, [16, 20, 49, 53, 144, 148, 177, 181]),
        (2, 0, 1, [1]), (2, 90, 1, [32]), (2, 180, 1, [128]), (2, -90, 1, [4]),
        (3, 0, 1, [5]), (3, 90, 1, [33]), (3, 180, 1, [160]), (3, -90, 1, [132]),
        (4, 0, 1, [31, 63, 159, 191]), (4, 90, 1, [107, 111, 235, 239]), (4, 180, 1, [248, 249, 252, 253]), (4, -90, 1, [214, 215, 246, 247]),
        (6, 0, 1, [29, 61, 157, 189]), (6, 90, 1, [99, 103, 227]), (6, 180, 1, [184, 185, 188]), (6, -90, 1, [198, 199, 230, 231]),
        (7, 0, 1, [130, 131, 134, 135]), (7, 0, -1, [34, 35, 38, 39]), (7, 90, 1, [48, 52, 176, 180]), (7, 90, -1, [17, 21, 145, 149]),
        (7, 180, 1, [65, 97, 193, 225]), (7, 180, -1, [68, 100, 196, 228]), (7, -90, 1, [12, 13, 44, 45]), (7, -90, -1, [136, 137, 168, 169]),
    ];

    /// <summary>The tiles of a sheet, one after the other from the first row; missing ones are left out.</summary>
    public static Sprite?[] SliceTilemap(string assetPath, int row, int column) =>
        [.. Enumerable.Range(0, row * column).Select(i => AssetLoader.LoadAsset<Sprite>(EBundle.ActionWorld, assetPath + i, logError: false))];

    /// <param name="parent">Its children are the cells, row by row.</param>
    /// <param name="grid">By x and y; 1 is a path.</param>
    public static void AutoTiling(string assetPath, int nbTilemapRow, int nbTilemapColumn, SceneObject parent, int[,] grid)
    {
        var sprites = SliceTilemap(assetPath, nbTilemapRow, nbTilemapColumn);
        for (int y = 0; y < grid.GetLength(1); y++)
            for (int x = 0; x < grid.GetLength(0); x++)
            {
                int child = y * grid.GetLength(0) + x;
                if (child >= parent.Children.Count)
                {
                    TQLog.Warning("the childCount doesn't mach with the grid size.");
                    return;
                }
                var image = parent.Children[child].Get<Image>();
                if (image.IsValid($"TileMapUIUtils tiles[{x},{y}] ")) SetTileImage(sprites, image, grid, x, y);
            }
    }

    public static void SetTileImage(IReadOnlyList<Sprite?> sprites, Image tileImage, int[,] grid, int x, int y)
    {
        int mask = MaskOf(grid, x, y);
        var found = Array.Find(s_Tiles, t => Array.IndexOf(t.Masks, mask) >= 0);
        var (sprite, turn, scale) = found.Masks != null ? (found.Sprite, found.Turn, found.Scale) : (c_Plain, 0, 1);
        tileImage.Sprite = sprites[sprite];
        tileImage.Object.Rotation = Angles.ToRotation(new(0, 0, turn));
        tileImage.Object.LocalScale = new(scale, 1, 1);
    }

    static int MaskOf(int[,] grid, int x, int y)
    {
        int mask = 0;
        for (int i = 0; i < s_Neighbours.Length; i++)
        {
            int nx = x + s_Neighbours[i].X, ny = y + s_Neighbours[i].Y;
            if (nx >= 0 && ny >= 0 && nx < grid.GetLength(0) && ny < grid.GetLength(1) && grid[nx, ny] == 1) mask |= 1 << i;
        }
        return mask;
    }
}
