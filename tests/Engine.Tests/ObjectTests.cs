/*
 * Checks the life of scene objects and their components, along with copying, placement, searching,
 * routines and the clock. A TestGame steps the world frame by frame, and Witness components report
 * their hooks as strings, so that a test can compare the order of calls. Several expectations are
 * frame numbers, so they depend on how many frames a test has already run before it starts
 * something.
 */
using System.Collections;
using System.Numerics;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests;

public sealed class ObjectTests : IDisposable
{
    readonly TestGame m_Game = new();

    public void Dispose() => m_Game.Dispose();

    [Fact]
    public void Hooks_come_in_order_and_parents_first()
    {
        var heard = new List<string>();
        var parent = SceneObject.NewTemplate("A");
        var child = SceneObject.NewTemplate("B");
        child.SetParent(parent, keepWorld: false);
        // The templates call no hooks themselves. Their Heard is taken over by the copy, which is
        // why the copy's witnesses write into this same list.
        foreach (var o in new[] { parent, child }) o.Add<Witness>().Heard = heard.Add;

        var copy = parent.Copy();
        // Each object is created and enabled before its child is even created.
        Assert.Equal(["A create", "A enabled", "B create", "B enabled"], Take());

        m_Game.Frames();
        // Start waits for the first frame and comes for all objects before any update. No fixed
        // step falls into this first frame.
        Assert.Equal(["A start", "B start", "A update", "B update", "A late", "B late"], Take());

        m_Game.Frames();
        Assert.Equal(["A fixed", "B fixed", "A update", "B update", "A late", "B late"], Take());

        copy.SetActive(false);
        Assert.Equal(["A disabled", "B disabled"], Take());
        copy.SetActive(true);
        Assert.Equal(["A enabled", "B enabled"], Take());

        copy.Destroy();
        // Destroy disables at once, but the object counts as existing until the next frame has
        // run.
        Assert.Equal(["A disabled", "B disabled"], Take());
        Assert.True(copy != null);
        m_Game.Frames();
        Assert.Equal(["A destroyed", "B destroyed"], Take());
        // The variable still holds a reference. Comparison with null, IsNull and the conversion to
        // bool all report the destroyed state, and the cast to object makes sure IsNull works
        // without the static type.
        Assert.True(copy == null && ((object?)copy).IsNull() && !copy);

        // Empties the list, so each check sees only what came since the last one. Copies carry
        // "(Clone)" in their name, which is cut off here to keep the expectations short.
        string[] Take()
        {
            var taken = heard.ToArray();
            heard.Clear();
            return [.. taken.Select(t => t.Replace("(Clone)", ""))];
        }
    }

    [Fact]
    public void An_inactive_object_is_created_when_first_activated_with_its_settings_in_place()
    {
        var heard = new List<string>();
        var template = SceneObject.NewTemplate("Row");
        template.Add<Witness>().Heard = heard.Add;
        // A copy of an inactive template is inactive as well, so no hook runs until it is
        // activated. That leaves time to change its settings.
        template.SetActive(false);
        var row = template.Copy();
        Assert.Empty(heard);
        row.Get<Witness>()!.HidesItself = true;
        row.SetActive(true);
        // The witness switches its object off within OnCreate, so "enabled" must not follow.
        Assert.Equal(["Row(Clone) create"], heard);
        Assert.False(row.Active);
    }

    [Fact]
    public void An_error_in_a_hook_is_logged_with_its_object_and_the_rest_goes_on()
    {
        var heard = new List<string>();
        // The callback sets the witness up as it is added.
        new SceneObject("Bad").Add<Witness>(w => (w.Heard, w.Throws) = (heard.Add, true));
        new SceneObject("Good").Add<Witness>(w => w.Heard = heard.Add);
        m_Game.Frames(2);
        Assert.Equal(2, heard.Count(h => h == "Good update"));
        // One error for each of the two frames: a hook that throws is called again in the next
        // frame.
        Assert.Equal(2, m_Game.TakeErrors().Count(e => e.StartsWith("Witness on Bad")));
    }

    [Fact]
    public void Copies_take_settings_over_and_lead_to_their_own_parts()
    {
        var template = SceneObject.NewTemplate("Lamp");
        var bulb = SceneObject.NewTemplate("Bulb");
        bulb.SetParent(template, keepWorld: false);
        var outside = new SceneObject("Outside");
        // Each property tests one case: a reference inside the template, one outside it, a list
        // mixing both, and an array of plain values.
        var link = template.Add<Link>();
        (link.Own, link.Other, link.Parts, link.Numbers) = (bulb, outside, [bulb, outside], [1, 2]);

        var copy = template.Copy(new Vector3(1, 2, 3), Quaternion.Identity).Get<Link>()!;
        // A reference to a part of the template leads to the matching part of the copy, while one
        // to an outside object stays as it is.
        Assert.Same(copy.Object.Children[0], copy.Own);
        Assert.Same(outside, copy.Other);
        Assert.Equal([copy.Own!, outside], copy.Parts);
        // The array is the copy's own, so writing to it must not reach the template.
        copy.Numbers[0] = 9;
        Assert.Equal([1, 2], link.Numbers);
        Assert.Equal(new Vector3(1, 2, 3), copy.Object.Position);
    }

    [Fact]
    public void Placement_survives_a_new_parent_when_asked()
    {
        // Position, turn and scale all differ from the defaults, so leaving out any of them in the
        // conversion would show.
        var cart = new SceneObject("Cart") { LocalPosition = new(5, 0, 0), LocalAngles = new(0, 90, 0), LocalScale = new(2, 2, 2) };
        var box = new SceneObject("Box") { LocalPosition = new(1, 2, 3), LocalAngles = new(10, 200, 30) };
        // Without the second argument the place in the world is kept and the local placement is
        // worked out anew.
        box.SetParent(cart);
        Near(new(1, 2, 3), box.Position);
        Near(new(10, 200, 30), box.Rotation.ToAngles());
        box.SetParent(null);
        Near(new(1, 2, 3), box.LocalPosition);
        // Here the local values stay, so (1, 2, 3) is now read in the cart's turned and doubled
        // space.
        box.SetParent(cart, keepWorld: false);
        Near(cart.ToWorld(new(1, 2, 3)), box.Position);
        var wheel = new SceneObject("Wheel", cart);
        // Keep takes the wheel out of the cart: its local position becomes the place it had in the
        // world.
        World.Scenes.Keep(wheel);
        Near(cart.Position, wheel.LocalPosition);
        // The cart's turn of 90 degrees about Y makes its forward direction +X.
        Near(Vector3.UnitX, cart.Forward);
        box.LookAt(box.Position + new Vector3(1, 1, 0));
        Near(Vector3.Normalize(new(1, 1, 0)), box.Forward);

        static void Near(Vector3 expected, Vector3 actual) => Assert.True((expected - actual).Length() < 0.001f, $"{expected} but was {actual}");
    }

    [Fact]
    public void Searches_go_by_depth_and_skip_inactive_ones_only_without_a_root()
    {
        var root = new SceneObject("Menu");
        var panel = new SceneObject("Panel", root);
        var inner = new SceneObject("Button", panel);
        var second = new SceneObject("Button", root);
        // The search goes down into Panel before it looks at Panel's sibling, so the deeper button
        // is found first.
        Assert.Same(inner, root.Find("Button"));
        Assert.Same(inner, root.Find("Panel/Button"));
        // FindAll accepts a part of the name.
        Assert.Equal([inner, second], root.FindAll("utt"));
        Assert.Same(inner, World.Find("Menu/Panel/Button"));
        panel.SetActive(false);
        // Below a given root inactive objects are found too, whereas World.Find passes over them
        // and reaches the second button.
        Assert.Same(inner, root.Find("Button"));
        Assert.Same(second, World.Find("Button"));
        // The root itself is not among the candidates.
        Assert.Null(root.Find("Menu"));
    }

    [Fact]
    public void Routines_wait_as_long_as_they_say()
    {
        var done = new Dictionary<string, int>();
        // Notes the number of the frame in which the steps have ended.
        void Begin(string name, IEnumerator steps) => World.Routines.Start(Then(steps, () => done[name] = World.Clock.Frame));
        // One frame has passed before the routines begin, so they count from frame 1.
        m_Game.Frames(1);
        Begin("three frames", Yield(null, null, null));
        Begin("half a second", Yield(Wait.Seconds(0.5)));
        Begin("nothing", Yield());
        Begin("nested", Yield(Yield(null, null), null));
        Begin("end of frame", Yield(Wait.EndOfFrame));
        m_Game.Frames(40);
        // Three empty waits end in frame 1 + 3 = 4, and half a second is 30 frames of 1/60 s,
        // hence 31. Even a routine without steps holds up the one waiting for it until the next
        // frame. The nested one spends two frames inside and one outside, with none lost at the
        // change.
        Assert.Equal(new() { ["three frames"] = 4, ["half a second"] = 31, ["nothing"] = 2, ["nested"] = 4, ["end of frame"] = 2 }, done);

        static IEnumerator Then(IEnumerator steps, Action call) { yield return steps; call(); }
        static IEnumerator Yield(params object?[] waits) { foreach (var w in waits) yield return w; }
    }

    [Fact]
    public void Who_waits_for_a_routine_goes_on_in_the_frame_in_which_it_ends()
    {
        int ended = 0, wentOn = 0;
        World.Routines.Start(Outer());
        m_Game.Frames(5);
        // Outer starts Inner in frame 1, Inner's two waits end in frame 3, and Outer must go on in
        // that same frame.
        Assert.Equal((3, 3), (ended, wentOn));

        IEnumerator Outer() { yield return null; yield return World.Routines.Start(Inner()); wentOn = World.Clock.Frame; }
        IEnumerator Inner() { yield return null; yield return null; ended = World.Clock.Frame; }
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_routine_that_switches_its_own_object_off_ends_at_its_next_wait(bool inFirstStep)
    {
        var heard = new List<string>();
        var owner = new SceneObject("Owner").Add<Witness>();
        // Runs the first step at once, so with inFirstStep the object is already switched off when
        // this returns.
        owner.StartRoutine(Steps());
        owner.Enabled = false; // this alone ends nothing
        m_Game.Frames(3);
        Assert.Equal(["off", "cleaned up"], heard);
        Assert.Empty(m_Game.TakeErrors());

        IEnumerator Steps()
        {
            var list = heard;
            try
            {
                if (!inFirstStep) yield return null;
                // The routine is in the middle of a step here. It may finish the step, so "off" is
                // still noted, and it is stopped at the next yield; its finally block runs even
                // so.
                owner.Object.SetActive(false);
                list.Add("off");
                yield return null;
                list.Add("went on");
            }
            finally { heard.Add("cleaned up"); }
        }
    }

    [Fact]
    public void Dying_parts_still_know_where_they_are()
    {
        var cart = new SceneObject("Cart") { LocalPosition = new(5, 0, 0) };
        var wheel = new SceneObject("Wheel", cart);
        var place = Vector3.Zero;
        // Reads the position during the wheel's last hook. A wheel already cut off from its cart
        // would report its local zero instead of the cart's (5, 0, 0).
        wheel.Add<Witness>().Heard = what => place = what == "Wheel destroyed" ? wheel.Position : place;
        cart.DestroyNow();
        Assert.Equal(new(5, 0, 0), place);
    }

    [Fact]
    public void A_hook_that_wakes_the_first_of_a_lower_order_is_not_called_twice()
    {
        var heard = new List<string>();
        var first = new SceneObject("First").Add<EarlyWitness>();
        // Starts without updates, so that it joins only while a frame's updates are running.
        first.ReceivesUpdates = false;
        new SceneObject("Waker").Add<Witness>().Heard = what =>
        {
            if (what != "Waker update") return;
            heard.Add(what);
            // Puts a hook in front of the one now running. If that shifted the running position,
            // Waker would be called a second time in this frame.
            first.ReceivesUpdates = true;
        };
        m_Game.Frames();
        Assert.Single(heard);
    }

    [Fact]
    public void Paused_time_runs_no_step_and_stops_scaled_waits()
    {
        bool scaled = false, real = false;
        World.Routines.After(0.1, () => scaled = true);
        World.Routines.Start(Real());
        // Stops the scaled clock only: a second of frames passes, RealSeconds ends, but the scaled
        // wait goes on and no fixed step is counted.
        World.Clock.TimeScale = 0;
        m_Game.Seconds(1);
        Assert.True(real && !scaled && World.Clock.Tick == 0);
        World.Clock.TimeScale = 1;
        m_Game.Seconds(0.2);
        Assert.True(scaled);

        IEnumerator Real() { yield return Wait.RealSeconds(0.1); real = true; }
    }

    [Fact]
    public void Awaited_calls_come_back_to_the_main_thread()
    {
        // Zero means "not back yet", as no managed thread has that number.
        int thread = Environment.CurrentManagedThreadId, back = 0;
        Call();
        // The rest of Call is queued for the main thread, so frames must run before it can go on.
        m_Game.Until(() => back != 0);
        Assert.Equal(thread, back);

        async void Call()
        {
            await Task.Run(() => { });
            back = Environment.CurrentManagedThreadId;
        }
    }
}

/// <summary>
/// Reports each hook as "name hook" to Heard, and can misbehave on request by hiding its object or
/// throwing.
/// </summary>
public sealed class Witness : Component
{
    public Action<string>? Heard { get; set; }
    public bool HidesItself;
    public bool Throws;

    protected override void OnCreate()
    {
        // Said before hiding, so the creation is on record even when nothing follows.
        Say("create");
        if (HidesItself) Object.SetActive(false);
    }

    protected override void OnEnabled() => Say("enabled");
    protected override void OnStart() => Say("start");
    protected override void OnFixedUpdate() => Say("fixed");
    protected override void OnUpdate()
    {
        // Thrown before anything is said, so a throwing witness never reports an update.
        if (Throws) throw new InvalidOperationException("on purpose");
        Say("update");
    }
    protected override void OnLateUpdate() => Say("late");
    protected override void OnDisabled() => Say("disabled");
    protected override void OnDestroyed() => Say("destroyed");

    void Say(string what) => Heard?.Invoke($"{Name} {what}");
}

/// <summary>
/// The lower number puts it ahead of Witness, which has no order of its own.
/// </summary>
[UpdateOrder(-7)]
public sealed class EarlyWitness : Component
{
    protected override void OnUpdate() { }
}

/// <summary>
/// Holds settings of different kinds, so a test can see how each is copied.
/// </summary>
public sealed class Link : Component
{
    public SceneObject? Own { get; set; }
    public SceneObject? Other { get; set; }
    public List<SceneObject> Parts { get; set; } = [];
    public int[] Numbers { get; set; } = [];
}
