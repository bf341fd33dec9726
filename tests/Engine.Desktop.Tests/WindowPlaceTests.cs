/*
 * Checks how a window's place is read from text and kept between runs of a game. Each Open starts
 * a new game on the same data folder, lets the window settle, acts on it and disposes the game, so
 * what one call leaves behind is what the next one finds.
 */
using System.Diagnostics;
using System.Numerics;
using PawBrawl.Harness;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Tests;

public sealed class WindowPlaceTests
{
    /// <summary>
    /// A text that is accepted must also be written back unchanged; one that is refused gives null.
    /// A number in place of the state's name is refused.
    /// </summary>
    [Theory]
    [InlineData("-1200 40 1600 900 FullScreen", true)]
    [InlineData("0 0 1280 720 Window", true)]
    [InlineData("0 0 1280 720 7", false)]
    [InlineData("0 0 10 10 Window", false)]     // no room for a game
    [InlineData("0 0 1280", false)]
    [InlineData("\0\0\0\0", false)]
    public void Only_a_place_is_read_as_one(string text, bool isPlace) => Assert.Equal(isPlace ? text : null, WindowPlace.Parse(text)?.ToString());

    [Fact]
    public void The_window_opens_as_it_was_left()
    {
        Assert.SkipUnless(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 }, "There is no display.");
        string folder = Directory.CreateTempSubdirectory("window").FullName;
        var (size, corner) = (new Vector2(700, 400), new Vector2(30, 20));
        try
        {
            Open(window =>
            {
                Raylib.SetWindowSize((int)size.X, (int)size.Y);
                Raylib.SetWindowPosition((int)corner.X, (int)corner.Y);
            });
            Open(window =>
            {
                Assert.Equal((size, corner, false), (window.Size, Raylib.GetWindowPosition(), window.IsFullScreen));
                window.IsFullScreen = true;
            });
            Open(window =>
            {
                Assert.True(window.IsFullScreen);
                window.IsFullScreen = false;
            });
            // The size from the first run must outlast the full screen run between. The corner is
            // not compared here.
            Open(window => Assert.Equal((size, false), (window.Size, window.IsFullScreen)));
        }
        finally
        {
            TestFolder.Delete(folder);
        }

        void Open(Action<GameWindow> act)
        {
            using var game = new TestGame(new GameOptions { DataFolder = folder });
            var window = game.Loop.Add(new GameWindow("Test"));
            // Where the desktop puts a new window does not count as the player's wish.
            for (var clock = Stopwatch.StartNew(); clock.Elapsed.TotalSeconds < 1.5; Thread.Sleep(10)) game.Frames();
            act(window);
            // The change made by act gets ten frames to take effect before the game is disposed.
            game.Frames(10);
        }
    }
}
