/*
 * Covers small interface helpers: opposite colours, shortened numbers, the choice of map tiles and
 * a pool that is drawn from at random. The first two are plain tables of input and result. The
 * tile test turns a drawing into a grid, and the pool test draws until nothing is left.
 */
using PawBrawl.Engine.Interface;
using PawBrawl.UI.Helpers;

namespace PawBrawl.Game.Tests.UI;

public sealed class HelperTests : IDisposable
{
    readonly TestGame m_Game = new();
    public void Dispose() => m_Game.Dispose();

    /// <summary>
    /// The opposite keeps the largest and smallest channel and swaps their places. For FFC933 these
    /// are 255 and 51, sum 306, so each channel becomes 306 less itself: 51, 105, 255, which is
    /// 3369FF.
    /// </summary>
    [Theory]
    [InlineData("#FF0000", "00FFFFFF")]
    [InlineData("808080", "FF0000FF")] // grey has no opposite that could be told from it
    [InlineData("FFC933", "3369FFFF")]
    public void Opposites_can_be_told_apart(string hex, string opposite) => Assert.Equal(opposite, ColorHelper.Opposite2(ColorHelper.ColorFromHex(hex)).ToString());

    /// <summary>
    /// The letter depends on the full number, so 999,999,999 is still counted in M and shows 1000M.
    /// Negative numbers are left as they are.
    /// </summary>
    [Theory]
    [InlineData(999, "999")]
    [InlineData(1500, "1K")]
    [InlineData(999_999_999, "1000M")]
    [InlineData(int.MaxValue, "2B")]
    [InlineData(-5000, "-5000")]
    public void Big_numbers_get_one_letter(int number, string shown) => Assert.Equal(shown, NumberHelper.AbbreviateBigNumbers(number));

    /// <summary>
    /// Rows are parted by bars, # marks a path, and the tile looked at is the middle one. The same
    /// sprite serves several directions by a turn in degrees or, with scale -1, by mirroring it
    /// along x.
    /// </summary>
    [Theory]
    [InlineData("...|...|...", 5, 0, 1)]
    [InlineData(".#.|...|...", 1, 0, 1)]
    [InlineData("...|...|.#.", 1, 180, 1)]
    [InlineData(".#.|...|#..", 7, 0, -1)]
    [InlineData("###|#.#|###", 5, 0, 1)]
    public void Tiles_join_the_paths_around_them(string rows, int tile, float turn, float scale)
    {
        var lines = rows.Split('|');
        var grid = new int[3, 3];
        for (int x = 0; x < 3; x++)
            for (int y = 0; y < 3; y++) grid[x, y] = lines[y][x] == '#' ? 1 : 0;
        // Each sprite is named after its index, so the image's sprite name tells which one was
        // chosen.
        var sprites = Enumerable.Range(0, 8).Select(i => new Sprite(i.ToString(), new Engine.Graphics.Texture(1, 1))).ToArray();
        var image = new SceneObject("Cell").Add<Image>();
        TileMapUIUtils.SetTileImage(sprites, image, grid, 1, 1);
        Assert.Equal((tile.ToString(), scale), (image.Sprite!.Name, image.Object.LocalScale.X));
        Assert.Equal(turn, image.Object.LocalAngles.Z, 1);
    }

    [Fact]
    public void A_pool_gives_each_object_as_often_as_it_was_put_in()
    {
        var pool = new SceneObject("Pool").Add<RandomPool>();
        pool.AddObject("A", 5);
        // Replaces the 5 by 1 instead of adding to it, which leaves one A and three B.
        pool.AddObject("A", 1, replaceQuantity: true);
        pool.AddObject("B", 3);
        var drawn = Enumerable.Range(0, 5).Select(_ => pool.GetRandomReference(true)).ToList();
        // Four objects went in and each draw takes one out, so the fifth finds nothing and gives
        // null.
        Assert.Null(drawn[4]);
        // Sorted first, because the order of the draws is random.
        Assert.Equal(["A", "B", "B", "B"], drawn.Take(4).Order());
    }
}
