/*
 * Follows keys and mouse from the devices up to touches, pad buttons, menu navigation and game
 * time in a running shell. Tests tell the devices what is pressed, and the game answers only when
 * a frame runs. Tell does both for one key, while Devices.Tell and TellMouse alone leave the
 * change waiting for the next frame. That difference matters, because phases such as Began last a
 * single frame.
 */
using System.Numerics;
using PawBrawl.App.Boot;
using PawBrawl.App.Cameras;
using PawBrawl.App.Timing;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;
using PawBrawl.Services.Screens;

namespace PawBrawl.Game.Tests.App;

public sealed class ShellInputTests : IDisposable
{
    readonly ShellGame m_Shell = new();

    /// <summary>
    /// Looked up anew on each use, so it belongs to the shell of the running test.
    /// </summary>
    static InputDevices Devices => World.Loop.Get<InputDevices>();

    public void Dispose() => m_Shell.Dispose();

    [Fact]
    public void The_mouse_touches_moves_and_leaves()
    {
        Devices.TellMouse(new(400, 300));
        Tell(EKey.Mouse0, true);
        Assert.Equal(Uninput.EPhase.Began, Assert.Single(Uninput.Touches.ToArray()).Phase);
        Frame();
        Assert.Equal(Uninput.EPhase.Stationary, Uninput.Touches[0].Phase);
        Devices.TellMouse(new(500, 300));
        Frame();
        // The change is the way since the frame before: 500 - 400 = 100.
        Assert.Equal((Uninput.EPhase.Moved, new Vector2(100, 0)), (Uninput.Touches[0].Phase, Uninput.Touches[0].DeltaPosition));
        Tell(EKey.Mouse0, false);
        // Moved remembers the earlier movement, although the pointer rested when the button came
        // up.
        Assert.Equal((Uninput.EPhase.Leave, true), (Uninput.Touches[0].Phase, Uninput.Touches[0].Moved));
        Frame();
        Assert.Equal(0, Uninput.TouchCount);

        // Too quick for the frames, it still has both.
        Devices.Tell(EKey.Mouse0, true);
        // Press and release reach the same frame. Began is given in that frame and Leave in the
        // next, so neither is lost.
        Tell(EKey.Mouse0, false);
        Assert.Equal(Uninput.EPhase.Began, Uninput.Touches[0].Phase);
        Frame();
        Assert.Equal(Uninput.EPhase.Leave, Uninput.Touches[0].Phase);
        Frame();
        Assert.Equal(0, Uninput.TouchCount);
    }

    [Fact]
    public void A_touch_on_a_control_is_none_for_the_game()
    {
        Main.PopUpInfo("Here");
        m_Shell.Game.Seconds(1);
        // The middle of the screen, where the pop-up lies.
        Devices.TellMouse(World.Loop.Get<UserInterface>().ScreenSize / 2);
        Tell(EKey.Mouse0, true);
        Assert.Equal(Uninput.EPhase.Invalid, Uninput.Touches[0].Phase);
        Frame();
        // A touch that began on a control stays invalid while it is held, and ends as InvalidLeave
        // rather than Leave.
        Assert.True(Uninput.Touches[0].IsInvalid && !Uninput.AreTouchesValid);
        Tell(EKey.Mouse0, false);
        Assert.Equal(Uninput.EPhase.InvalidLeave, Uninput.Touches[0].Phase);
    }

    [Fact]
    public void Pad_buttons_go_down_stay_and_come_up_unless_locked()
    {
        Tell(EKey.Space, true);
        // Finds the pad button that Space stands for by asking which one went down. Single throws
        // unless it is exactly one.
        var button = Enumerable.Range(0, (int)EGamepadButton.Count).Select(b => (EGamepadButton)b).Single(b => GamepadController.GetButtonDown(b));
        Frame();
        Assert.Equal(EButtonState.Pressed, GamepadController.GetButtonState(button));
        GamepadController.Lock();
        // The key is still held here; the lock alone hides it.
        Assert.False(GamepadController.GetButton(button));
        GamepadController.Unlock();
        // Unlocked before the release, so that the coming up is seen.
        Tell(EKey.Space, false);
        Assert.True(GamepadController.GetButtonUp(button));
    }

    [Fact]
    public void Keys_do_not_reach_what_a_menu_covers()
    {
        var covered = new SceneObject("Covered", World.Scenes.Get<Canvas>()!.Object);
        covered.Add<Image>();
        covered.Add<Button>();
        GamepadNavigator.PushButtons(covered, selectButton: true);
        Main.PopUpInfo("Here");
        m_Shell.Game.Seconds(1);
        foreach (var key in (EKey[])[EKey.UpArrow, EKey.LeftArrow, EKey.DownArrow])
        {
            Tell(key, true);
            // The pattern refuses two things at once: no selection, and a selection that is still
            // the covered button.
            Assert.False(GamepadNavigator.CurrentSelectedButton is null or { Name: "Covered" });
            Tell(key, false);
        }
    }

    [Fact]
    public void Who_had_nowhere_to_begin_begins_where_the_next_screen_does()
    {
        var bar = new SceneObject("Bar", World.Scenes.Get<Canvas>()!.Object);
        var page = new SceneObject("Page", World.Scenes.Get<Canvas>()!.Object);
        foreach (var place in (SceneObject[])[bar, page])
        {
            place.Add<Image>();
            place.Add<Button>();
        }
        // Marks the bar as no place to start. It is selected all the same while nothing better is
        // there, and gives way when the page is pushed.
        bar.Add<NoGamepadStart>();
        GamepadNavigator.PushButtons(bar, selectButton: true);
        Assert.Equal("Bar", GamepadNavigator.CurrentSelectedButton?.Name);
        GamepadNavigator.PushButtons(page, selectButton: true);
        Assert.Equal("Page", GamepadNavigator.CurrentSelectedButton?.Name);
    }

    [Fact]
    public void Keys_choose_among_the_options_of_an_open_list()
    {
        var list = World.Assets.Load<SceneObject>("UI/Kit/Dropdown")!.Copy(World.Scenes.Get<Canvas>()!.Object).Get<Dropdown>()!;
        list.Options = ["One", "Two", "Three"];
        GamepadNavigator.PushButtons(list.Object, selectButton: true);
        m_Shell.Game.Seconds(0.5);
        // The first only shows where one is.
        foreach (var key in (EKey[])[EKey.DownArrow, EKey.Return, EKey.DownArrow, EKey.DownArrow, EKey.Return])
        {
            Tell(key, true);
            Tell(key, false);
        }
        // The list opened at option 0, and two steps down lead to index 2. After the choice it is
        // closed and selected itself again.
        Assert.Equal((2, false, list), (list.Value, list.IsOpen, GamepadNavigator.CurrentSelectedButton));

        // Escape means the list, not the screen below it.
        int isLeft = 0;
        var screen = new SceneObject("Back", World.Scenes.Get<Canvas>()!.Object);
        screen.Add<Image>().Area.AnchoredPosition = new(-400, 200);
        // Stands for the way out of the screen; its clicks show whether Escape got past the list.
        var back = screen.Add<Button>(static button => button.LeadsBack = true);
        back.Clicked += () => isLeft++;
        // Return opens the list again, the first Escape closes it without changing the value, and
        // only the second one presses the back button.
        foreach (var key in (EKey[])[EKey.Return, EKey.Escape, EKey.Escape])
        {
            Tell(key, true);
            Tell(key, false);
        }
        Assert.Equal((2, false, 1, list.Object), (list.Value, list.IsOpen, isLeft, World.Get<UserInterface>().Focus.Selected));
    }

    [Fact]
    public void The_game_stands_still_until_every_pause_is_taken_back()
    {
        m_Shell.Game.Seconds(0.5);
        TimeModule.PauseTime(true);
        TimeModule.PauseTime(true);
        // Pauses are counted: two taken and one given back still leave one, so the game's time
        // stands at 0 while real time runs on.
        TimeModule.PauseTime(false);
        Frame();
        Assert.Equal(0, TimeModule.DeltaTime);
        Assert.True(TimeModule.RealDeltaTime > 0);
        TimeModule.PauseTime(false);
        m_Shell.Game.Seconds(0.5);
        Assert.True(TimeModule.DeltaTime > 0);
    }

    [Fact]
    public void Models_in_menus_have_as_many_pixels_as_the_window()
    {
        var display = new SceneObject("Display");
        MeshRendererManager.Instance.SetRawImage(display);
        // The window grows after the picture was made, so its texture has to follow within the
        // next frame.
        Visuals.Current.ScreenSize *= 2;
        Frame();
        var picture = display.Get<RawImage>()!.Texture!;
        Assert.Equal(Visuals.Current.ScreenSize, new(picture.Width, picture.Height));
    }

    /// <summary>
    /// Changes one key and runs the frame in which the game notices it.
    /// </summary>
    void Tell(EKey key, bool isDown)
    {
        Devices.Tell(key, isDown);
        Frame();
    }

    void Frame() => m_Shell.Game.Frames(1);
}
