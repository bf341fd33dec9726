/*
 * Checks that the end of a menu animation is reported exactly once, whether it finishes, is
 * interrupted, fails or has nothing to play. Most tests put Slide parts under m_Menu, start them
 * together through AnimActivator and count the reports in m_Ends. Slide exposes the last pose it
 * was given, where 0 is the first and 1 the last, and can throw on demand. Greeter runs code at
 * the moment its object is enabled, which lets tests interfere in the middle of a call. A forward
 * play lasts one second, or 60 frames.
 */
using System.Numerics;
using PawBrawl.Engine.Animation;
using PawBrawl.UI.Motion;

namespace PawBrawl.Game.Tests.UI;

/// <summary>Whoever waits for an animation keeps all input locked, so its end must be reported whatever happens to it.</summary>
public sealed class AnimationTests : IDisposable
{
    readonly TestGame m_Game = new();
    readonly SceneObject m_Menu = new("Menu");
    int m_Ends;

    public void Dispose() => m_Game.Dispose();

    SceneObject AddPart(string name, string animation = "Enter", Action<Slide>? setUp = null)
    {
        var part = new SceneObject(name, m_Menu);
        part.Add<Slide>(s => { s.AnimName = animation; setUp?.Invoke(s); });
        return part;
    }

    /// <summary>
    /// Switches a setting on through the engine's own list of settings; Single makes a misspelt or
    /// renamed setting fail the test.
    /// </summary>
    static void Set(Slide slide, string setting) => Engine.Content.Setting.Of(typeof(UI_BaseAnimator)).Single(s => s.Name == setting).Set(slide, true);

    void Play(bool stopImmediatly = false) => AnimActivator.PlayAnimations(m_Menu, "Enter", onEndAnimation: () => m_Ends++, stopImmediatly: stopImmediatly);

    public static TheoryData<string, Action<AnimationTests, SceneObject>> Interruptions => new()
    {
        { "left alone", (_, _) => { } },
        { "switched off", (_, part) => part.SetActive(false) },
        { "its menu switched off", (t, _) => t.m_Menu.SetActive(false) },
        { "component switched off", (_, part) => part.Get<Slide>()!.Enabled = false },
        { "destroyed", (_, part) => part.Destroy() },
        { "destroyed at once", (t, _) => t.m_Menu.DestroyNow() },
        { "paused", (_, part) => part.Get<Slide>()!.Pause() },
        { "game paused", (_, _) => World.Clock.TimeScale = 0 },
        { "moved out of the menu", (_, part) => part.SetParent(null) },
        { "failing", (t, part) => { part.Get<Slide>()!.Fails = true; t.m_Game.Frames(70); t.m_Game.TakeErrors(); } },
    };

    [Theory, MemberData(nameof(Interruptions))]
    public void Its_end_is_reported_once_when_it_is(string what, Action<AnimationTests, SceneObject> interrupt)
    {
        var part = AddPart("Panel");
        // A second part that is never touched directly: the shared end must wait for it and still
        // come when Panel drops out.
        AddPart("Title");
        Play();
        m_Game.Frames(10);
        Assert.Equal(0, m_Ends);
        interrupt(this, part);
        m_Game.Seconds(2);
        // Counts exactly one, so a report from the interruption followed by another at the normal
        // end fails as well.
        Assert.True(m_Ends == 1, $"{what}: {m_Ends} ends");
    }

    [Fact]
    public void Nothing_to_play_ends_within_the_call()
    {
        // No frame runs in this test, so each report must come before PlayAnimations returns. The
        // parts add up: no menu, an empty one, a disabled component, an ignored hidden part, an
        // immediate stop, and finally a hidden menu make six.
        AnimActivator.PlayAnimations(null, "Enter", onEndAnimation: () => m_Ends++);
        Play();
        AddPart("Off").Get<Slide>()!.Enabled = false;
        Play();
        AddPart("Hidden", setUp: s => Set(s, "IgnoreWhenInactive")).SetActive(false);
        Play();
        AddPart("Quick");
        Play(stopImmediatly: true);
        Assert.Equal(5, m_Ends);
        m_Menu.SetActive(false);
        Play();
        Assert.Equal(6, m_Ends);
    }

    [Fact]
    public void Nobody_waits_for_what_cannot_end()
    {
        // A looping part has no end, so waiting for it would keep input locked for good; the
        // report comes at once.
        AddPart("Endless", setUp: s => Set(s, "Loop"));
        Play();
        Assert.Equal(1, m_Ends);
        AddPart("Dying").Destroy();
        Play();
        Assert.Equal(2, m_Ends);
    }

    [Fact]
    public void One_that_hides_itself_when_created_is_shown_by_its_first_play()
    {
        var part = SceneObject.NewTemplate("Late");
        part.Add<Slide>(s => { s.AnimName = "Enter"; Set(s, "DeactivateAtAwake"); });
        part.SetActive(false);
        var late = part.Copy(m_Menu);
        Play();
        // Play has to activate the part and keep it active, although its setting hides it on
        // creation; an end reported here would mean the play was lost.
        Assert.True(late.Active && m_Ends == 0);
        m_Game.Seconds(1.1);
        Assert.Equal(1, m_Ends);
    }

    [Fact]
    public void A_pose_or_a_listener_that_fails_keeps_nobody_waiting()
    {
        AddPart("Broken", setUp: s => s.Fails = true);
        // Already playing when Play restarts it, so its throwing listener is called as an
        // interruption, inside that call.
        AddPart("Whole").Get<Slide>()!.Play(null, () => throw new InvalidOperationException("on purpose"));
        Play();
        m_Game.Seconds(1.2);
        Assert.Equal(1, m_Ends);
        Assert.NotEmpty(m_Game.TakeErrors());
    }

    [Fact]
    public void Turning_round_half_way_goes_on_from_what_is_seen()
    {
        var slide = AddPart("Panel").Get<Slide>()!;
        slide.Play();
        m_Game.Frames(15);
        // 15 of 60 frames. The way back starts from this pose and needs about as many frames, not
        // a full second.
        Assert.Equal(0.25f, slide.Shown, 2);
        slide.PlayMirrored(() => m_Ends++);
        Assert.Equal(0.25f, slide.Shown, 2);
        m_Game.Frames(16);
        Assert.Equal((0, 1), (slide.Shown, m_Ends));
        slide.InitAtFirstFrame();
        Assert.False(slide.IsPlaying);
    }

    [Fact]
    public void Its_first_pose_is_shown_also_in_the_middle_of_a_play_but_never_after_one()
    {
        var slide = AddPart("Panel").Get<Slide>()!;
        Play();
        m_Game.Frames(10);
        AnimActivator.InitAtFirstFrame(m_Menu, "Enter", mirrored: false);
        // Returning to the first pose stops the play and reports its end.
        Assert.Equal((0, false, 1), (slide.Shown, slide.IsPlaying, m_Ends));

        // Shown at once, before it has been seen.
        var late = AddPart("Title", setUp: static s => Set(s, "InitAtFirstFrame")).Get<Slide>()!;
        Play(stopImmediatly: true);
        m_Game.Frames(2);
        // The setting asks for the first pose at the start, but the part has already been sent to
        // its last; applying the setting late would throw it back to 0.
        Assert.Equal(1, late.Shown);
    }

    [Fact]
    public void Whoever_restarts_it_on_hearing_of_the_interruption_keeps_his_own_end()
    {
        var slide = AddPart("Panel").Get<Slide>()!;
        int restarted = 0;
        slide.Play(null, () => slide.Play(null, () => restarted++));
        // Interrupts the first play, whose listener starts a third one. That newest play wins: the
        // second is reported ended at once, and the third runs its full second to set restarted.
        slide.Play(null, () => m_Ends++);
        Assert.Equal(1, m_Ends);
        m_Game.Seconds(1.1);
        Assert.Equal((1, 1), (restarted, m_Ends));
    }

    [Fact]
    public void Whoever_plays_it_on_seeing_it_shown_takes_nobody_elses_end()
    {
        var part = AddPart("Panel");
        part.SetActive(false);
        int greeted = 0;
        part.Add<Greeter>(g => g.Shown = () => part.Get<Slide>()!.PlayMirrored(() => greeted++));
        Play();
        // Activating the part lets Greeter start a mirrored play, which the menu's own play then
        // interrupts. The greeter's end is reported to the greeter, and the menu still waits for
        // its own.
        Assert.Equal((1, 0), (greeted, m_Ends));
        m_Game.Seconds(1.1);
        Assert.Equal((1, 1, 1), (greeted, m_Ends, part.Get<Slide>()!.Shown));
    }

    [Fact]
    public void A_menu_that_is_hidden_while_it_is_being_shown_keeps_nobody_waiting()
    {
        AddPart("Panel");
        m_Menu.SetActive(false);
        // Added while the menu is hidden, so it first fires in SetActive(true) below and hides the
        // menu again from inside that activation.
        m_Menu.Add<Greeter>(g => g.Shown = () => { Play(); m_Menu.SetActive(false); });
        m_Menu.SetActive(true);
        m_Game.Frames(2);
        Assert.Equal(1, m_Ends);
    }

    [Fact]
    public void One_that_hides_itself_at_its_end_can_be_played_again_from_there()
    {
        var slide = AddPart("Hint", setUp: s => Set(s, "DeactivateAtAnimEnd")).Get<Slide>()!;
        slide.Play(null, () => slide.Play(null, () => m_Ends++));
        m_Game.Seconds(1.5);
        // At 1.5 seconds the replay started by the first end is half way; hiding at the end must
        // not cut it off.
        Assert.True(slide.IsPlaying && m_Ends == 0);
        m_Game.Seconds(0.6);
        Assert.Equal((false, 1), (slide.Object.Active, m_Ends));
        slide.InitAtFirstFrame();
        // Resets the pose without bringing the hidden object back.
        Assert.Equal((false, 0), (slide.Object.Active, slide.Shown));
    }

    [Fact]
    public void A_chain_passes_over_steps_that_move_nothing()
    {
        var heard = new List<string>();
        var a = AddPart("A");
        var chain = new ChainedAnimations(() => heard.Add("done"), new(a, "Enter", () => heard.Add("a")), new(a, "Nothing", () => heard.Add("b")), new(a, "Enter", OnEnd: () => heard.Add("c")));
        chain.StartAnimations();
        // Starting twice must not make any step report twice.
        chain.StartAnimations();
        m_Game.Seconds(1.1);
        // No animation is called "Nothing", so b follows a immediately and the third step starts
        // without a gap.
        Assert.Equal(["a", "b"], heard);
        m_Game.Seconds(1.1);
        Assert.Equal(["a", "b", "c", "done"], heard);
    }

    [Fact]
    public void Bumps_leave_nothing_behind()
    {
        var o = new SceneObject("Coin");
        UI_BumpAnim.BumpOnceAndDelete(o, onEndAnimation: () => m_Ends++);
        UI_BumpAnim.BumpOnceAndDelete(o, onEndAnimation: () => m_Ends++);
        m_Game.Frames(6);
        // Two bumps on one object must not add up in scale; afterwards the size is exactly 1 and
        // the helper component is gone.
        Assert.InRange(o.LocalScale.X, 1.05f, 1.11f);
        m_Game.Frames(10);
        Assert.Equal((Vector3.One, 0, 1), (o.LocalScale, o.Components.Count, m_Ends));
    }

    [Theory]
    [InlineData(false, false, 0.5f, 0.5f)]
    [InlineData(false, false, 3f, 1f)]
    [InlineData(true, false, 1.25f, 0.75f)]
    [InlineData(true, false, 3f, 0f)]
    [InlineData(false, true, 1.25f, -0.25f)]
    public void Tweens_run_back_or_start_anew(bool pingPong, bool loop, float seconds, float expected)
    {
        var tween = new SceneObject("Tween").Add<TweenValue>(t => (t.Curve, t.PingPong, t.Loop, t.Alternator, t.Property) = (EEasing.Linear, pingPong, loop, loop, ETweenProperty.X));
        m_Game.Seconds(seconds);
        Assert.Equal(expected, tween.Value, 1);
        Assert.Equal(tween.Value, tween.Object.Position.X, 4);
    }
}

public sealed class Greeter : Component
{
    [NotSetting] public Action? Shown { get; set; }

    protected override void OnEnabled() => Shown?.Invoke();
}

public sealed class Slide : UI_BaseAnimator
{
    public float Shown { get; private set; }
    public bool Fails { get; set; }

    protected override void UpdateSpecificAnimation(float t)
    {
        // Stored before the throw, so Shown stays current even for a failing pose.
        Shown = t;
        if (Fails) throw new InvalidOperationException("on purpose");
    }
}
