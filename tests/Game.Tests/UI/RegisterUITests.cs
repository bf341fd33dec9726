/*
 * Checks that presses reach a screen's owner one at a time and that the lock held meanwhile opens
 * again. The constructor builds two buttons and a group of two tabs and then adds an Owner, which
 * writes what it receives into m_Heard. PlayButton has a click animation and ShopButton none,
 * which gives one slow and one immediate path. The lock is static and covers interface and gamepad
 * alike, so a lock left behind would reach other screens and tests.
 */
using PawBrawl.App.Panels;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Services.Input;
using PawBrawl.UI.Events;

namespace PawBrawl.Game.Tests.UI;

/// <summary>Controls reach their owner one at a time, and never stay locked.</summary>
public sealed class RegisterUITests : IDisposable
{
    readonly TestGame m_Game = new();
    readonly SceneObject m_Canvas;
    readonly List<string> m_Heard = [];
    readonly Owner m_Owner;

    public RegisterUITests()
    {
        m_Game.Loop.Add(new InputDevices());
        m_Game.Loop.Add(new UserInterface());
        m_Canvas = new SceneObject("Canvas");
        m_Canvas.Add<Canvas>();
        foreach (string name in new[] { "PlayButton", "ShopButton" }) new SceneObject(name, m_Canvas).Add<Button>();
        // Only this button has an animation to wait for, so only its press holds the lock for a
        // while.
        m_Canvas.Find("PlayButton")!.Add<Slide>(s => s.AnimName = "Click");
        var tabs = new SceneObject("Tabs", m_Canvas);
        tabs.Add<ToggleGroup>();
        foreach (string name in new[] { "Left", "Right" }) new SceneObject(name, tabs).Add<Toggle>();
        // Switched on before the owner is added, so m_Heard doesn't contain it.
        tabs.Find("Left")!.Get<Toggle>()!.IsOn = true;
        m_Owner = m_Canvas.Add<Owner>(o => o.Heard = m_Heard.Add);
        m_Game.Frames(2);
    }

    public void Dispose() => m_Game.Dispose();

    Button Button(string name) => m_Canvas.Find(name)!.Get<Button>()!;
    Toggle Toggle(string name) => m_Canvas.Find(name)!.Get<Toggle>()!;

    [Fact]
    public void A_press_plays_its_click_first_and_locks_everything_meanwhile()
    {
        Button("PlayButton").Click();
        Assert.True(RegisterUI.IsLockedUIEvents && GamepadController.Locked);
        // Falls into the lock and is lost, not kept for later: after the animation only PlayButton
        // is heard.
        Button("ShopButton").Click();
        Toggle("Right").IsOn = true;
        // A locked toggle refuses the new value, so the tabs can't show one choice while the owner
        // knows another.
        Assert.False(Toggle("Right").IsOn);
        Assert.Empty(m_Heard);
        m_Game.Seconds(1.1);
        Assert.Equal(["PlayButton"], m_Heard);
        Assert.False(RegisterUI.IsLockedUIEvents || GamepadController.Locked);
        // The lock is open and there is no animation, so the owner hears it without a frame in
        // between.
        Button("ShopButton").Click();
        Assert.Equal(["PlayButton", "ShopButton"], m_Heard);
    }

    [Fact]
    public void A_pressed_button_that_goes_away_unlocks_all_others()
    {
        Button("PlayButton").Click();
        m_Game.Frames(5);
        // Destroyed after 5 frames, while its animation is still playing. Nothing is left to
        // finish it, so the lock has to open because the button goes.
        m_Canvas.Find("PlayButton")!.Destroy();
        m_Game.Frames(2);
        Assert.False(RegisterUI.IsLockedUIEvents || GamepadController.Locked);
        // The owner adds the ending itself: Shop finds ShopButton.
        m_Owner.SimulateButtonPressC("Shop");
        Assert.Contains("ShopButton", m_Heard);
    }

    [Fact]
    public void What_a_screen_has_locked_can_be_unlocked_when_it_is_gone()
    {
        m_Owner.LockInputEvents();
        m_Canvas.DestroyNow();
        // The owner was destroyed with its canvas, but the call must still work, since the static
        // lock outlives the screen.
        m_Owner.UnlockInputEvents();
        Assert.False(RegisterUI.IsLockedUIEvents || GamepadController.Locked);
    }

    /// <summary>Presses, tabs and screen changes in any order, while their objects are hidden, switched off and destroyed.</summary>
    [Fact]
    public void Whatever_happens_to_the_controls_the_lock_opens_again()
    {
        for (int seed = 0; seed < 60; seed++)
        {
            // The seed fixes the whole course of steps, so the seed in a failure message is enough
            // to repeat it.
            var random = new Random(seed);
            var screen = m_Canvas.Copy();
            var registry = new RegisterUI();
            registry.RegisterUICallback(screen, false);
            var animated = screen.Descendants().Where(o => o.Get<Control>() != null).ToList();
            // Each control gets a slide, about half of them without an animation name, so that
            // presses with and without a wait are mixed.
            foreach (var o in animated)
                if (o.Get<Slide>() == null) o.Add<Slide>(s => s.AnimName = random.Next(2) == 0 ? "Click" : "");
            for (int step = 0; step < 25; step++)
            {
                // The list keeps objects that were destroyed in earlier steps. These compare equal
                // to null, which is why the cases below check for it.
                var o = animated[random.Next(animated.Count)];
                switch (random.Next(9))
                {
                    case 0 or 1: if (o != null) o.Get<Button>()?.Click(); break;
                    case 2: if (o != null && o.Get<Toggle>() is { } toggle) toggle.IsOn = !toggle.IsOn; break;
                    case 3: registry.PlayLockedAnimations(screen, "", random.Next(2) == 0, null, random.Next(2) == 0); break;
                    case 4: if (o != null) o.SetActive(!o.Active); break;
                    case 5: if (o != null) o.Get<Slide>()!.Enabled ^= true; break;
                    case 6: if (o != null && random.Next(4) == 0) o.Destroy(); break;
                    case 7: screen.SetActive(!screen.Active); break;
                    // Time may stand still from here on, even after the last step. The lock has to
                    // open all the same.
                    case 8: World.Clock.TimeScale = random.Next(2); break;
                }
                // From 0 to 11 frames, so a step can come in the middle of an animation or
                // straight after the one before.
                m_Game.Frames(random.Next(12));
            }
            // The screen may be hidden, its controls gone and time stopped at this point. 1.2
            // seconds have to be enough for the lock to open.
            m_Game.Seconds(1.2);
            Assert.False(RegisterUI.IsLockedUIEvents || GamepadController.Locked, $"locked for ever with seed {seed}");
            screen.DestroyNow();
            m_Game.TakeErrors();
        }
    }

    [Fact]
    public void A_chosen_tab_reaches_its_owner_after_the_old_one_and_the_group_works_again()
    {
        Toggle("Right").IsOn = true;
        // The group switches the old tab off as well, and the owner hears that first, so it can
        // close one page before it opens the next.
        Assert.Equal(["Left False", "Right True"], m_Heard);
        Assert.True(m_Canvas.Find("Tabs")!.Get<ToggleGroup>()!.Enabled);
        Assert.False(RegisterUI.IsLockedUIEvents);
    }

    [Fact]
    public void Registering_twice_tells_and_changes_nothing()
    {
        var registry = new RegisterUI();
        registry.InitializeCallbacks(b => m_Heard.Add("second " + b.Name), null, null, null, null);
        registry.RegisterUICallback(m_Canvas, true);
        registry.RegisterUICallback(m_Canvas, true);
        // Four controls, two buttons and two tabs, give one message each over both calls together.
        // Unregistering twice below counts the same way.
        Assert.Equal(4, m_Game.TakeErrors().Count(e => e.Contains("registration detected on: ")));
        registry.UnregisterCallback(m_Canvas, true);
        registry.UnregisterCallback(m_Canvas, true);
        Assert.Equal(4, m_Game.TakeErrors().Count(e => e.Contains("- Unregistered ")));
        Button("ShopButton").Click();
        // The second registry's callback is gone, while the owner's own registration has not
        // suffered from it.
        Assert.Equal(["ShopButton"], m_Heard);
    }
}

/// <summary>
/// Passes each press and tab change on as text, such as ShopButton or Right True, so tests can
/// compare plain strings. Without a listener it still returns true.
/// </summary>
public sealed class Owner : BaseUI
{
    [NotSetting] public Action<string>? Heard { get; set; }

    protected override bool OnUIButton(Button button)
    {
        Heard?.Invoke(button.Name);
        return true;
    }

    protected override bool OnUIToggle(Toggle toggle, bool onOff)
    {
        Heard?.Invoke($"{toggle.Name} {onOff}");
        return true;
    }
}
