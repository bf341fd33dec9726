using PawBrawl.Engine.Graphics;
using PawBrawl.UI.Looks;

namespace PawBrawl.Game.Tests.UI;

public sealed class CutoutTests
{
    /// <summary>A thing of a few scattered pixels, some at the edge: all that lies within the outline's width is there, nothing else.</summary>
    [Theory]
    [InlineData(1.6f)]
    [InlineData(3.2f)]
    public void The_outline_is_as_wide_everywhere(float outline)
    {
        const int side = 40;
        (int X, int Y)[] thing = [(0, 20), (12, 12), (13, 12), (13, 15), (30, 39), (39, 0)];
        var taken = new Texture(side, side);
        foreach (var (x, y) in thing) taken[x, y] = Color.White;
        var cut = Cutout.Make(taken, 1, outline);
        for (int y = 0; y < side; y++)
            for (int x = 0; x < side; x++)
                Assert.Equal((x, y, thing.Any(p => (p.X - x) * (p.X - x) + (p.Y - y) * (p.Y - y) <= outline * outline), thing.Contains((x, y))), (x, y, cut[x, y].A > 0, cut[x, y].R > 0.5f));
    }
}
