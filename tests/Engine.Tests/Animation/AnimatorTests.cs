/*
 * Runs an Animator over a small creature built from scene objects and checks states, poses, events
 * and callbacks. The constructor makes body, head, hat and eye, and gives the animator the layers
 * from Rules and the clips read from c_Clips. Tests then set parameters or call Play, let game
 * time pass, and read the parts' transforms, the Lamp's colour or the calls noted by Ear. Nothing
 * moves until the game runs frames, so each step sets values first and checks after.
 */
using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.Harness;

namespace PawBrawl.Engine.Tests.Animation;

public sealed class AnimatorTests : IDisposable
{
    /// <summary>
    /// Key and event times are shares of the clip's length, not seconds: in attack, which lasts 0.4
    /// s, Hit at .5 comes after 0.2 s. Object names in the creature must match the part names here.
    /// </summary>
    const string c_Clips = """
        clip idle 1 loop
        body.s   0:0 .5:.5 1:0
        head.ry  0:30
        clip run .5 loop
        body.mx  0:1
        event .5 Step
        clip attack .4
        body.mz  0:2
        event .5 Hit
        event 1 Over
        clip wave 1
        head.ry  0:90
        head.color 0:FF0000 1:0000FF
        head.alpha 0:.5
        hat.shown  0:0 .5:1
        eyeL.mz  0:0 1:-.1
        """;

    readonly TestGame m_Game = new();
    readonly SceneObject m_Body;
    readonly SceneObject m_Head;
    readonly SceneObject m_Hat, m_Eye;
    readonly Ear m_Ear;
    readonly Animator m_Animator;

    public AnimatorTests()
    {
        var creature = new SceneObject("Creature");
        // The body rests 0.3 above the ground, which the squash test relies on to find the feet at
        // local height -0.3.
        m_Body = new SceneObject("body", creature) { LocalPosition = new(0, 0.3f, 0) };
        m_Head = new SceneObject("head", m_Body) { LocalPosition = new(0, 0.5f, 0) };
        m_Head.Add<Lamp>().Color = Color.Black;
        m_Hat = new SceneObject("hat", m_Head);
        m_Eye = new SceneObject("eyeL", m_Head);
        m_Ear = creature.Add<Ear>();
        m_Animator = creature.Add<Animator>(a => (a.Controller, a.Clips) = (Rules(), [ClipReader.Read(c_Clips)]));
    }

    public void Dispose() => m_Game.Dispose();

    static AnimatorController Rules() => new()
    {
        Layers =
        [
            new()
            {
                // Dance names a clip that c_Clips does not hold, to test a state without one. Run
                // takes its speed from the number "Pace".
                Name = "Base",
                States = [new() { Name = "Idle", Clip = "idle" }, new() { Name = "Run", Clip = "run", Pace = "Pace" }, new() { Name = "Hit", Clip = "attack" }, new() { Name = "Dance", Clip = "none yet" }],
                Transitions =
                [
                    new() { To = "Run", When = "Hit Speed>0.1", Fade = 0 }, // "Hit" is a bool here …
                    new() { To = "Hit", On = "Hit", Fade = 0 },             // … and a trigger here
                    new() { To = "Dance", On = "Dance" },
                    new() { From = "Hit Dance", To = "Idle", After = 1, Fade = 0 },
                    new() { From = "Run", To = "Idle", When = "!Speed>0.1", Fade = 0.5f },
                ],
            },
            new() { Name = "Emotes", States = [new() { Name = "None" }, new() { Name = "Wave", Clip = "wave" }], Transitions = [new() { To = "Wave", On = "Wave", Fade = 0 }] },
        ],
    };

    /// <summary>
    /// The bool alone does not start Run, because its way also needs Speed above 0.1. While both
    /// hold, that way stands before the trigger's and keeps Run without entering it again; once the
    /// bool is cleared, the waiting trigger leads to Hit. The attack clip ends after 0.4 s, so half
    /// a second later the state is Idle again.
    /// </summary>
    [Fact]
    public void States_follow_bools_numbers_and_triggers()
    {
        m_Game.Frames(2);
        Assert.Equal("Idle", m_Animator.StateName());
        m_Animator.SetBool("Hit", true);
        m_Game.Frames();
        Assert.Equal("Idle", m_Animator.StateName());
        m_Animator.SetNumber("Speed", 1);
        m_Game.Frames();
        Assert.Equal("Run", m_Animator.StateName());
        m_Animator.SetTrigger("Hit");
        m_Game.Frames(3);
        Assert.Equal("Run", m_Animator.StateName()); // the first way still holds
        m_Animator.SetBool("Hit", false);
        m_Game.Frames();
        Assert.Equal("Hit", m_Animator.StateName()); // the trigger has waited
        m_Animator.SetTrigger("Dance");
        // A trigger taken back before the next frame must leave no trace, so Ear hears nothing of
        // Dance.
        m_Animator.ResetTrigger("Dance");
        m_Game.Seconds(0.5);
        Assert.Equal("Idle", m_Animator.StateName());
        Assert.Equal(["enter Idle", "enter None", "exit Idle", "enter Run", "exit Run", "enter Hit", "Hit ", "Over ", "exit Hit", "enter Idle"], m_Ear.Heard);
    }

    [Fact]
    public void Clips_move_parts_from_their_place_at_rest_and_a_squash_leaves_the_feet_down()
    {
        m_Game.Seconds(0.5);
        // Half a second into idle, body.s is .5 on top of the resting scale 1, giving 1.5. The
        // feet at -0.3 then reach 0.45 below the body's origin, so the body must be lifted from
        // 0.3 to 0.45 to keep them at 0.
        Assert.Equal(1.5f, m_Body.LocalScale.Y, 2);
        Assert.Equal(0, m_Body.ToWorld(new(0, -0.3f, 0)).Y, 4);
        Assert.Equal(30, m_Head.LocalAngles.Y, 3);
        Assert.Equal(0.5f, m_Head.LocalPosition.Y, 4);
        m_Animator.Play("Run");
        m_Game.Frames();
        // The single key of body.mx holds 1 throughout the clip. Play shows the new pose in full
        // at the next frame, and the scale goes back to rest because Run does not touch it.
        Assert.Equal((new Vector3(1, 0.3f, 0), Vector3.One), (m_Body.LocalPosition, m_Body.LocalScale));
        Assert.Equal(0, m_Head.LocalAngles.Y, 3);
        // Speed was never set, so Run at once begins its 0.5 s fade to Idle; after half of it the
        // sideways shift of 1 has fallen to about 0.5.
        m_Game.Seconds(0.25); // back to Idle, half faded
        Assert.Equal(0.5f, m_Body.LocalPosition.X, 1);
        m_Animator.SetTrigger("Wave");
        m_Game.Frames(2);
        Assert.Equal(90, m_Head.LocalAngles.Y, 3); // an upper layer wins
        Assert.Equal("Wave", m_Animator.StateName(m_Animator.FindLayer("Emotes")));
    }

    [Fact]
    public void Clips_colour_and_hide_parts_and_give_them_back()
    {
        var lamp = m_Head.Get<Lamp>()!;
        m_Animator.Play("Wave", layer: 1);
        m_Game.Seconds(0.25);
        // A quarter of the way from red to blue leaves 0.75 red and 0.25 blue. Alpha comes from
        // its own line and stays at 0.5.
        Assert.Equal((0.75f, 0.25f, 0.5f), (MathF.Round(lamp.Color.R, 2), MathF.Round(lamp.Color.B, 2), lamp.Color.A));
        Assert.Equal((false, 0f), (m_Hat.Active, m_Eye.LocalPosition.Z));
        m_Game.Seconds(0.3);
        Assert.Equal((true, -0.1f), (m_Hat.Active, m_Eye.LocalPosition.Z)); // an eye is open or closed, nothing between
        m_Animator.Play("None", layer: 1);
        m_Game.Frames();
        // Wave has ended, so the lamp must have the colour it was given before any clip played.
        Assert.Equal(Color.Black, lamp.Color);
    }

    [Fact]
    public void Events_come_once_a_round_also_those_added_to_a_playing_clip()
    {
        // Speed above 0.1 keeps Run from fading back to Idle during the test.
        m_Animator.SetNumber("Speed", 1);
        m_Animator.SetNumber("Pace", 2);
        m_Animator.Play("Run");
        m_Animator.FindClip("run")!.AddEvent(0, "FX", 7);
        m_Ear.Heard.Clear();
        m_Game.Seconds(0.6);
        // At pace 2 the 0.5 s clip takes 0.25 s a round, so 0.6 s make 2.4 rounds: FX falls on 0,
        // 1 and 2, Step on 0.5 and 1.5.
        Assert.Equal(["FX 7", "Step ", "FX 7", "Step ", "FX 7"], m_Ear.Heard);
        Assert.Equal(2.4f, m_Animator.StateTime(), 2);
    }

    /// <summary>
    /// The callback comes when the clip ends, when another state takes over, and also when there is
    /// no clip, no such state or the animator is off. A caller waiting for it can therefore not be
    /// left hanging in these cases.
    /// </summary>
    [Fact]
    public void Whoever_waits_for_an_end_is_always_called()
    {
        var called = new List<string>();
        m_Animator.Play("Hit", done: () => called.Add("played"));
        m_Game.Seconds(0.3);
        // 0.3 s is still short of the attack's 0.4 s.
        Assert.Empty(called);
        m_Game.Seconds(0.2);
        m_Animator.Play("Hit", done: () => called.Add("left"));
        m_Animator.Play("Idle");
        m_Game.Frames();
        m_Animator.Play("Dance", done: () => called.Add("no clip"));
        m_Animator.Play("Sing", done: () => called.Add("no state"));
        m_Animator.Enabled = false;
        m_Animator.Play("Hit", done: () => called.Add("off"));
        Assert.Equal(["played", "left", "no clip", "no state", "off"], called);
        // There are only two layers, so layer 7 does not exist; its time counts as finished.
        Assert.Equal(1, m_Animator.StateTime(7));
    }

    [Fact]
    public void Switched_off_it_keeps_pose_and_state()
    {
        m_Game.Seconds(0.25);
        var (pose, time) = (m_Body.LocalScale, m_Animator.StateTime());
        m_Animator.Object.SetActive(false);
        m_Game.Seconds(1);
        Assert.Equal((pose, time), (m_Body.LocalScale, m_Animator.StateTime()));
        m_Animator.Object.SetActive(true);
        m_Game.Frames(2);
        // Time goes on from where it stopped: two frames of a sixtieth of a second are added, and
        // nothing for the second spent switched off.
        Assert.Equal(time + 2 / 60f, m_Animator.StateTime(), 3);
    }

    /// <summary>
    /// The number is pinned because .NET's own string hash differs from one process to the next, so
    /// it could not give lasting ids.
    /// </summary>
    [Fact]
    public void Ids_are_the_same_everywhere() => Assert.Equal((0, 174817312), (Animator.Id(""), Animator.Id("Speed")));

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        // The first frames may allocate while things are set up; only the hundred after them are
        // measured, and only on this thread.
        m_Game.Frames(10);
        long before = GC.GetAllocatedBytesForCurrentThread();
        m_Game.Frames(100);
        Assert.Equal(before, GC.GetAllocatedBytesForCurrentThread());
    }
}

/// <summary>
/// Notes each call in order, so one list shows how events and state changes follow each other. An
/// event without an argument leaves a trailing space, as in "Hit ".
/// </summary>
public sealed class Ear : Component, IAnimatorListener
{
    public List<string> Heard { get; } = [];

    void IAnimatorListener.OnClipEvent(string name, object? argument) => Heard.Add($"{name} {argument}");
    void IAnimatorListener.OnStateEnter(Animator animator, string state) => Heard.Add($"enter {state}");
    void IAnimatorListener.OnStateExit(Animator animator, string state) => Heard.Add($"exit {state}");
}

/// <summary>
/// Gives the head something for the color and alpha channels of a clip to write to.
/// </summary>
public sealed class Lamp : Component, IColored
{
    public Color Color { get; set; }
}
