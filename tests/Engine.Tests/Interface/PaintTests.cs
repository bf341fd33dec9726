/*
 * Checks HidesWorld, which tells whether the interface covers the whole screen so that nothing of
 * the world shows through. Size, colour, turn and the alpha of the groups above an image all
 * count.
 */
using System.Numerics;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Engine.Tests.Interface;

public sealed class PaintTests
{
    /// <summary>
    /// Each false case spoils one thing only: a row missing, a menu or a group that shows through,
    /// or a turn of 5 degrees that bares the corners.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false, 1280, 719)]
    [InlineData(false, 1280, 720, 0.9f)]
    [InlineData(false, 1280, 720, 1, 0.9f)]
    [InlineData(false, 1280, 720, 1, 1, 5)]
    public void The_world_is_hidden_only_by_what_covers_all_of_it(bool hides, float width = 1280, float height = 720, float opacity = 1, float groupOpacity = 1, float angle = 0)
    {
        using var screen = new Screen();
        var group = screen.Box("Group", 0, 0, 1280, 720);
        // The group's own image is made clear, so that only the menu can hide anything.
        group.Get<Image>()!.Color = Color.Clear;
        group.Add<CanvasGroup>(g => g.Alpha = groupOpacity);
        var menu = screen.Box("Menu", 0, 0, width, height, group);
        menu.Get<Image>()!.Color = Color.White with { A = opacity };
        menu.LocalAngles = new Vector3(0, 0, angle);
        screen.Game.Frames();
        Assert.Equal(hides, screen.Interface.HidesWorld());
        group.SetActive(false);
        Assert.False(screen.Interface.HidesWorld());
    }

    [Fact]
    public void What_lies_by_itself_over_a_menu_fades_with_it()
    {
        using var screen = new Screen();
        var group = screen.Box("Group", 0, 0, 1280, 720);
        group.Get<Image>()!.Color = Color.Clear;
        var fade = group.Add<CanvasGroup>();
        var lifted = screen.Box("Lifted", 0, 0, 1280, 720, group);
        lifted.Get<Image>()!.Color = Color.White;
        // The canvas is ordered by itself, yet the group above must still fade it.
        lifted.Add<Canvas>(canvas => canvas.OwnOrder = true);
        screen.Game.Frames();
        Assert.True(screen.Interface.HidesWorld());
        fade.Alpha = 0.5f;
        Assert.False(screen.Interface.HidesWorld());
    }
}
