/*
 * Checks which objects hear of the pointer, and in which order. Most objects carry a PressEar or
 * DragEar that writes its name and the event into the Heard list of the Screen, and the tests
 * compare that list with the whole sequence they expect. TakeHeard empties it, and the pointer
 * stays where it was, so a later click on the same object brings no second enter. Places are
 * counted from the lower left corner of the screen.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Graphics.Cameras;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Engine.Physics;
using PawBrawl.Engine.Scripting;

namespace PawBrawl.Engine.Tests.Interface;

public sealed class PointerTests : IDisposable
{
    readonly Screen m_Screen = new();

    public void Dispose() => m_Screen.Dispose();

    /// <summary>
    /// With a parent, x and y are counted from that parent's corner.
    /// </summary>
    SceneObject Ear(string name, float x, float y, float width = 100, float height = 100, SceneObject? parent = null)
    {
        var o = m_Screen.Box(name, x, y, width, height, parent);
        o.Add<PressEar>(e => e.Say = m_Screen.Heard.Add);
        return o;
    }

    [Fact]
    public void A_click_goes_to_the_nearest_object_that_wants_it()
    {
        var slot = Ear("Slot", 0, 0);
        // The picture lies on top but listens to nothing, so the press goes up to the slot that
        // holds it.
        m_Screen.Box("Picture", 10, 10, 50, 50, slot);
        m_Screen.Click(20, 20);
        Assert.Equal(["Slot enter", "Slot down", "Slot up", "Slot click"], m_Screen.TakeHeard());
    }

    [Fact]
    public void A_body_in_the_world_is_clicked_where_no_interface_covers_it()
    {
        var camera = new SceneObject("Camera").Add<Camera>();
        // The box is 100 wide, and its middle lies straight ahead of the camera, under the middle
        // of the screen.
        var body = new SceneObject("Body") { Position = new(0, 0, 80) };
        body.Add<BoxCollider>(b => b.Size = new(100));
        body.Add<PressEar>(e => e.Say = m_Screen.Heard.Add);
        m_Screen.Game.Frames(2);
        m_Screen.Click(640, 360);
        Assert.Empty(m_Screen.TakeHeard());
        // Bodies are found only through a camera that has this component, which is why the first
        // click was heard by no one.
        camera.Object.Add<PhysicsRaycaster>();
        m_Screen.Click(640, 360);
        Assert.Equal(["Body enter", "Body down", "Body up", "Body click"], m_Screen.TakeHeard());
        Assert.False(m_Screen.Interface.Pointers.IsOverInterface());
        // It reaches from 600 to 700 and from 300 to 400, right over the body, so the next click
        // stops there.
        Ear("Cover", 600, 300);
        m_Screen.Click(641, 360);
        Assert.Equal(["Body exit", "Cover enter", "Cover down", "Cover up", "Cover click"], m_Screen.TakeHeard());
        Assert.True(m_Screen.Interface.Pointers.IsOverInterface());
    }

    [Fact]
    public void Up_reaches_the_pressed_object_wherever_the_pointer_is_and_before_its_exit()
    {
        Ear("A", 0, 0);
        Ear("B", 200, 0);
        m_Screen.Move(50, 50);
        m_Screen.Down();
        m_Screen.TakeHeard();
        // Moving and letting go are told in one step. The press still ends on A before A hears the
        // exit, and there is no click, as the pointer is on B. B hears a drop with no name, since
        // nothing was being dragged.
        m_Screen.Do(() => { m_Screen.Input.TellMouse(new(250, 50)); m_Screen.Input.Tell(EKey.Mouse0, false); });
        Assert.Equal(["A up", "B drop ", "A exit", "B enter"], m_Screen.TakeHeard());

        m_Screen.Down();
        // Over empty space the exit comes as the pointer leaves, and the up still goes to B when
        // the button is let go.
        m_Screen.Move(600, 600);
        m_Screen.Up();
        Assert.Equal(["B down", "B exit", "B up"], m_Screen.TakeHeard());
    }

    [Fact]
    public void A_drag_ends_the_press_and_the_drop_comes_before_the_drags_end()
    {
        var slot = Ear("Slot", 0, 0);
        // The item hears drags only, so the press goes to the slot around it. Each of the two has
        // its own part in the list below.
        m_Screen.Box("Item", 10, 10, 50, 50, slot).Add<DragEar>(e => e.Say = m_Screen.Heard.Add);
        Ear("Other", 200, 0);
        m_Screen.Move(20, 20);
        m_Screen.Down();
        // Four pixels are too few for a drag, so only enter and down are heard.
        m_Screen.Move(24, 20);
        Assert.Equal(["Slot enter", "Slot down"], m_Screen.TakeHeard());
        // This is far enough. The slot's press ends before the item begins its drag, and so no
        // click follows.
        m_Screen.Move(250, 20);
        m_Screen.Up();
        Assert.Equal(["Slot exit", "Other enter", "Slot up", "Item begin", "Other drop Item", "Item end"], m_Screen.TakeHeard());
    }

    [Fact]
    public void A_group_that_is_off_still_lets_its_parts_hear_but_presses_nothing()
    {
        var group = m_Screen.Box("Group", 0, 0, 300, 300);
        var canvasGroup = group.Add<CanvasGroup>();
        var o = Ear("Button", 0, 0, parent: group);
        var button = o.Add<Button>();
        button.Clicked += () => m_Screen.Heard.Add("pressed");
        m_Screen.Click(50, 50);
        Assert.Contains("pressed", m_Screen.TakeHeard());
        // The ear still hears the press, but the button on the same object no longer reports a
        // click. There is no enter, as the pointer never left.
        canvasGroup.Interactable = false;
        m_Screen.Click(50, 50);
        Assert.Equal(["Button down", "Button up", "Button click"], m_Screen.TakeHeard());
        Assert.Equal(EControlState.Disabled, button.State);

        // As first among its siblings it lies under the group and would not be hit while the group
        // blocks rays.
        Ear("Below", 0, 0).SiblingIndex = 0;
        // The pointer now goes through the group and all in it, so the button hears the exit and
        // what is below gets the click.
        canvasGroup.BlocksRays = false;
        m_Screen.Click(50, 50);
        Assert.Equal(["Button exit", "Below enter", "Below down", "Below up", "Below click"], m_Screen.TakeHeard());
        Assert.Equal(EControlState.Normal, button.State);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void What_disappears_while_pressed_hears_no_more_and_nothing_else_is_clicked(bool destroy)
    {
        Ear("Below", 0, 0);
        var top = Ear("Top", 0, 0);
        m_Screen.Move(50, 50);
        m_Screen.Down();
        // Drops the enter and down of the top one, so that only what follows its end is compared.
        m_Screen.TakeHeard();
        if (destroy) top.DestroyNow(); else top.SetActive(false);
        m_Screen.Game.Frames();
        m_Screen.Up();
        // The one below comes under the pointer but was not pressed, so letting go gives it
        // neither up nor click. The top one hears nothing more, not even an exit.
        Assert.Equal(["Below enter"], m_Screen.TakeHeard());
        m_Screen.Click(50, 50);
        Assert.Equal(["Below down", "Below up", "Below click"], m_Screen.TakeHeard());
    }

    [Fact]
    public void An_object_hears_that_the_pointer_left_though_what_it_was_on_is_gone()
    {
        var slot = Ear("Slot", 0, 0);
        // The pointer is on the item and thereby on the slot too, and the outer one hears its
        // enter first.
        var item = Ear("Item", 0, 0, parent: slot);
        m_Screen.Move(50, 50);
        // With the item gone, the slot must still be remembered as entered, or it would never hear
        // the exit.
        item.DestroyNow();
        m_Screen.Move(500, 500);
        Assert.Equal(["Slot enter", "Item enter", "Slot exit"], m_Screen.TakeHeard());
    }

    [Fact]
    public void Higher_layers_are_hit_first_and_masks_hide_what_they_cut_off()
    {
        Ear("Low", 0, 0);
        // The layer decides before the order among siblings: this canvas is put first, which alone
        // would place it under Low.
        var above = new SceneObject("Above").Add<Canvas>(c => c.Layer = 9);
        above.Object.SiblingIndex = 0;
        // The window shows only the left 50 of the 100 that High is wide. So 25 hits High, while
        // 75 falls through to Low.
        var mask = m_Screen.Box("Window", 0, 0, 50, 100, above.Object);
        // Otherwise the window itself would be hit too and stand in the list of AllAt.
        mask.Get<Image>()!.CatchesPointer = false;
        mask.Add<Mask>();
        Ear("High", 0, 0, parent: mask);
        m_Screen.Click(25, 50);
        m_Screen.Click(75, 50);
        Assert.Equal(["High click", "Low click"], m_Screen.TakeHeard().Where(h => h.EndsWith("click")));
        Assert.Equal(["High", "Low"], m_Screen.Interface.Pointers.AllAt(new(25, 50)).Select(o => o.Name));
    }

    [Fact]
    public void Fingers_press_as_the_mouse_does_and_leave_when_lifted()
    {
        Ear("A", 200, 0);
        m_Screen.Do(() => m_Screen.Input.TellFinger(3, new(250, 50), true));
        // A lifted finger is nowhere, so the exit follows the click, where a mouse would stay on
        // the object.
        m_Screen.Do(() => m_Screen.Input.TellFinger(3, new(250, 50), false));
        Assert.Equal(["A enter", "A down", "A up", "A click", "A exit"], m_Screen.TakeHeard());
    }

    [Fact]
    public void A_click_within_one_frame_is_a_whole_tap()
    {
        // Down and up come before the same frame, yet a finger must not begin and end at once. The
        // end is held back for the next frame, and the finger is gone in the one after.
        m_Screen.Do(() => { m_Screen.Input.Tell(EKey.Mouse0, true); m_Screen.Input.Tell(EKey.Mouse0, false); });
        Assert.Equal(ETouchPhase.Began, Assert.Single(m_Screen.Input.Fingers).Phase);
        m_Screen.Game.Frames();
        Assert.Equal(ETouchPhase.Ended, Assert.Single(m_Screen.Input.Fingers).Phase);
        m_Screen.Game.Frames();
        Assert.Empty(m_Screen.Input.Fingers);
    }

    [Fact]
    public void A_place_on_the_canvas_keeps_its_pixel_at_every_size()
    {
        // The canvas stays 720 high, so one unit is 1.5 pixels and 2400 pixels make 1600 units.
        m_Screen.Interface.ScreenSize = new(2400, 1080);
        Assert.Equal(new Vector2(1600, 720), m_Screen.Canvas.Area.Rect.Size);
        Ear("Corner", 1500, 620);
        // The last pixel lies at 2399 / 1.5 = 1599.3 and 1079 / 1.5 = 719.3, just inside the
        // corner box.
        m_Screen.Click(2399, 1079);
        Assert.Contains("Corner click", m_Screen.TakeHeard());
    }

    [Fact]
    public void A_scripts_press_that_the_screen_did_not_take_is_made_again()
    {
        string file = Path.GetTempFileName();
        File.WriteAllText(file, "press Door");
        var (taken, deaf) = (0, 0);
        // Only clicks that arrive while the screen listens are counted.
        m_Screen.Box("Door", 600, 300, 100, 100).Add<Button>().Clicked += () => taken += deaf == 0 ? 1 : 0;
        // It turns deaf under the first press.
        m_Screen.Interface.IsDeaf = () => deaf > 0;
        m_Screen.Game.Frames();
        var script = m_Screen.Game.Loop.Add(new ScriptRunner(file, typeof(World).Assembly));
        // Stops in the middle of the script's press, with the button down and not yet up.
        m_Screen.Game.Until(() => m_Screen.Input.IsHeld(EKey.Mouse0));
        deaf = 5;
        // The condition also counts the deafness down, one for each time it is asked, so the
        // screen listens again while the script is still running.
        m_Screen.Game.Until(() =>
        {
            deaf = Math.Max(0, deaf - 1);
            return script.HasEnded;
        });
        // One click in all: the script noticed that its first press was lost, made it again, and
        // did not count that as a failure.
        Assert.Equal((1, false), (taken, script.HasFailed));
        File.Delete(file);
    }
}
