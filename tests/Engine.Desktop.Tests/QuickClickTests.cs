/*
 * Plays real mouse input into an X display through Xlib and the XTest extension, and checks that a
 * game window reports one press and one release for each click. The test moves the pointer over
 * the window, then lets Click send a press and a release with a chosen number of frames between
 * them, while Watch adds up what the devices report frame by frame.
 */
using System.Numerics;
using System.Runtime.InteropServices;
using PawBrawl.Engine.Desktop.Input;
using PawBrawl.Engine.Input;
using PawBrawl.Harness;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Tests;

public sealed partial class QuickClickTests
{
    const string c_Display = "libX11.so.6", c_Hand = "libXtst.so.6";

    [Fact]
    public void A_click_counts_once_however_short_it_is()
    {
        Assert.SkipUnless(Environment.GetEnvironmentVariable("DISPLAY") is { Length: > 0 } && NativeLibrary.TryLoad(c_Hand, out _), "There is no display on which a hand could be played.");
        using var game = new TestGame(new GameOptions());
        game.Loop.Add(new GameWindow("Test", (640, 360)));
        var devices = game.Loop.Add(new InputDevices());
        devices.Sources.Add(new WindowInput());
        nint display = OpenDisplay(0);
        var place = Raylib.GetWindowPosition() + new Vector2(100);
        Move(display, -1, (int)place.X, (int)place.Y, 0);
        Sync(display, 0);
        // Without this wait the first press could come before the pointer is over the window.
        game.Until(static () => Raylib.IsCursorOnScreen());

        Assert.Equal((1, 1), Click(0));
        Assert.Equal((1, 1), Click(5));
        Assert.Equal((1, 1), Click(0));

        (int Downs, int Ups) Click(int frames)
        {
            // With 0 frames, press and release are both sent before the next frame runs, so only
            // Watch(10) can see them, and it must still find one of each.
            int downs = 0, ups = 0;
            Press(display, 1, true, 0);
            Sync(display, 0);
            Watch(frames);
            Press(display, 1, false, 0);
            Sync(display, 0);
            // Ten frames, not one, so that an edge reported late or twice is counted too.
            Watch(10);
            return (downs, ups);

            void Watch(int frames)
            {
                for (; frames > 0; frames--)
                {
                    game.Frames(1);
                    downs += devices.WentDown(EKey.Mouse0) ? 1 : 0;
                    ups += devices.WentUp(EKey.Mouse0) ? 1 : 0;
                }
            }
        }
    }

    [LibraryImport(c_Display, EntryPoint = "XOpenDisplay")] private static partial nint OpenDisplay(nint name);
    [LibraryImport(c_Display, EntryPoint = "XSync")] private static partial int Sync(nint display, int discard);
    [LibraryImport(c_Hand, EntryPoint = "XTestFakeMotionEvent")] private static partial int Move(nint display, int screen, int x, int y, nuint delay);
    [LibraryImport(c_Hand, EntryPoint = "XTestFakeButtonEvent")] private static partial int Press(nint display, uint button, [MarshalAs(UnmanagedType.Bool)] bool isDown, nuint delay);
}
