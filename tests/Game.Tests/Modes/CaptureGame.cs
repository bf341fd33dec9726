using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Physics;
using PawBrawl.Modes.ActionWorld.Capture;
using PawBrawl.Modes.ActionWorld.Capture.Practice;
using PawBrawl.Modes.ActionWorld.Capture.States;
using PawBrawl.UI.Helpers;

namespace PawBrawl.Game.Tests.Modes;

/// <summary>An avatar with a net, for all tests of a class.</summary>
public sealed class CaptureGame : IDisposable
{
    readonly ContentGame m_Content = new();

    public CaptureGame()
    {
        Game.Loop.Add(new Visuals());
        Devices = Game.Loop.Add(new InputDevices { MouseIsFinger = true });
        Game.Loop.Add(new UserInterface { ScreenSize = new(1280, 720) });
        new SceneObject("Core").Add<UIWrapperInitializer>();
        new SceneObject("Floor") { Position = new(0, -1, 0) }.Add<BoxCollider>(static floor => floor.Size = new(80, 2, 80));
        var open = CapturePractice.Open();
        Game.Until(() => open.IsCompleted);
        Practice = open.Result!;
        Game.Frames(5);
    }

    public TestGame Game => m_Content.Game;
    public InputDevices Devices { get; }
    public CapturePractice Practice { get; }

    /// <summary>Lets a hand play until the capture has ended, or something else.</summary>
    public void Play(Capture capture, double clumsiness, Func<bool>? until = null)
    {
        var hand = new SceneObject("Hand").Add<PracticeHand>(hand => hand.Clumsiness = clumsiness);
        // A second hand would spoil all tests that follow.
        try { Game.Until(() => capture == null || until?.Invoke() == true, 240); }
        finally { hand.Object.Destroy(); }
        Game.Frames();
    }

    public void End(Capture capture)
    {
        if (capture != null) capture.StopCapture();
        Game.Frames(3);
    }

    public static ECaptureState? StateOf(Capture capture) => capture.StateMachine.TopStateReference as ECaptureState?;

    public void Dispose() => m_Content.Dispose();
}
