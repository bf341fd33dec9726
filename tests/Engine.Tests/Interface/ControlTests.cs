/*
 * Works the controls as a player would, by pointer, keys and typed letters, and checks what they
 * report. Handlers write into the Heard list of the Screen, and TakeHeard returns what has
 * gathered there and empties it, so each check sees only what came since the last one. Selection,
 * pointer place and values carry over from step to step, which makes the order of the steps part
 * of each test.
 */
using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Engine.Tests.Interface;

public sealed class ControlTests : IDisposable
{
    readonly Screen m_Screen = new();

    public void Dispose() => m_Screen.Dispose();

    [Fact]
    public void In_a_group_the_old_toggle_is_off_before_the_new_one_reports()
    {
        var group = m_Screen.Box("Tabs", 0, 0, 400, 100);
        group.Add<ToggleGroup>();
        var toggles = new[] { "A", "B", "C" }.Select((name, i) =>
        {
            var toggle = m_Screen.Box(name, i * 100, 0, 100, 100, group).Add<Toggle>();
            return toggle;
        }).ToList();
        toggles[0].IsOn = true;
        // Each report also lists who is on at that moment: "A False: B" proves that A was off and
        // B on before either handler ran.
        foreach (var t in toggles) t.Changed += on => m_Screen.Heard.Add($"{t.Name} {on}: {string.Join(",", toggles.Where(x => x.IsOn).Select(x => x.Name))}");
        m_Screen.Click(150, 50);
        Assert.Equal(["A False: B", "B True: B"], m_Screen.TakeHeard());
        // In a group, a click on the toggle that is on does not turn it off. Setting one silently
        // reports nothing either, but the group's choice still moves.
        m_Screen.Click(150, 50);
        toggles[2].SetSilently(true);
        Assert.Empty(m_Screen.TakeHeard());
        Assert.Same(toggles[2], group.Get<ToggleGroup>()!.Chosen);

        // A group that is disabled no longer holds its toggles to one, so the first comes on
        // beside the third.
        group.Get<ToggleGroup>()!.Enabled = false;
        toggles[0].IsOn = true;
        Assert.True(toggles[0].IsOn && toggles[2].IsOn);
    }

    [Fact]
    public void Values_are_told_only_when_they_change()
    {
        var slider = m_Screen.Box<Slider>("Slider", 0, 0, 100, 40);
        (slider.Max, slider.IsWhole) = (10, true);
        slider.Changed += v => m_Screen.Heard.Add($"{v}");
        // Only two of these four are reported: 4.3 is rounded to the 4 already there, 7 is set
        // silently, and 99 is cut to the maximum of 10.
        slider.Value = 4;
        slider.Value = 4.3f;
        slider.SetSilently(7);
        slider.Value = 99;
        Assert.Equal(["4", "10"], m_Screen.TakeHeard());
        // The press sets the value where the pointer is, 20 of 100 on a scale to 10 being 2.
        // Dragging to 51 gives 5.1, rounded to 5, and letting go there reports nothing more.
        m_Screen.Move(20, 20);
        m_Screen.Down();
        m_Screen.Move(51, 20);
        m_Screen.Up();
        Assert.Equal(["2", "5"], m_Screen.TakeHeard());
    }

    [Fact]
    public void A_caption_leaves_the_value_of_a_bar_to_the_bar()
    {
        var bar = m_Screen.Box<Slider>("Bar", 0, 0, 100, 40);
        // On an object that has a slider, the caption's string is read as the slider's number.
        bar.Object.Add<Caption>().Value = "0.6";
        Assert.Equal(0.6f, bar.Value);
    }

    [Fact]
    public void Keys_and_the_pad_move_and_press_and_a_slider_keeps_its_own_directions()
    {
        var left = m_Screen.Box<Button>("Left", 0, 0, 100, 40);
        var slider = m_Screen.Box<Slider>("Slider", 200, 0, 100, 40);
        var above = m_Screen.Box<Button>("Above", 200, 100, 100, 40);
        var off = m_Screen.Box<Button>("Off", 200, 50, 100, 40);
        // It lies between the slider and the button above, so going up has to pass over it.
        off.Interactable = false;
        above.Clicked += () => m_Screen.Heard.Add("pressed");
        string Selected() => m_Screen.Interface.Focus.Selected?.Name ?? "";

        // Nothing is selected yet, so the first arrow only picks a control and the second one
        // moves on.
        m_Screen.Press(EKey.RightArrow);
        Assert.Equal("Left", Selected());
        m_Screen.Press(EKey.RightArrow);
        Assert.Equal("Slider", Selected());
        // Left and right belong to a slider once it is selected: the value grows and the selection
        // stays.
        m_Screen.Press(EKey.RightArrow);
        Assert.True(slider.Value > 0 && Selected() == "Slider");
        // Buttons of the pad are keys counted on from JoystickButton0. Up is no direction of this
        // slider, so it leaves it.
        m_Screen.Press(EKey.JoystickButton0 + (int)EPadButton.Up);
        Assert.Equal("Above", Selected());
        m_Screen.Press(EKey.JoystickButton0);
        Assert.Equal(["pressed"], m_Screen.TakeHeard());
        // A click selects what it hits but hides the mark of the focus, which is for keys and pad.
        m_Screen.Click(10, 10);
        Assert.False(m_Screen.Interface.Focus.IsVisible);
        Assert.Equal("Left", Selected());
        // An object that is switched off loses the selection at once, without a frame in between.
        left.Object.SetActive(false);
        Assert.Equal("", Selected());
    }

    [Fact]
    public void Escape_presses_the_way_back_also_where_arrows_reach_no_control()
    {
        var back = m_Screen.Box<Button>("Back", 0, 0, 100, 40);
        (back.LeadsBack, back.CanBeSelected) = (true, false);
        back.Clicked += () => m_Screen.Heard.Add("back");
        // The button cannot be selected, so the arrow finds nothing and Space has nothing to
        // press. Only Escape reaches it, through LeadsBack.
        m_Screen.Press(EKey.RightArrow);
        m_Screen.Press(EKey.Space);
        m_Screen.Press(EKey.Escape);
        Assert.Equal(["back"], m_Screen.TakeHeard());
        Assert.Null(m_Screen.Interface.Focus.Selected);
    }

    [Fact]
    public void A_field_takes_the_keyboard_from_the_game_until_it_is_done()
    {
        var field = m_Screen.Box<InputField>("Field", 0, 0, 300, 40);
        new SceneObject("Words", field.Object).Add<Text>();
        // Of the seven letters typed below the last is refused, which leaves "Mi<b>r". Backspace
        // makes it "Mi<b>", and Home with Delete "i<b>".
        field.MostLetters = 6;
        field.Changed += v => m_Screen.Heard.Add(v);
        field.Ended += v => m_Screen.Heard.Add("ended " + v);
        m_Screen.Click(10, 10);
        m_Screen.Do(() => { foreach (char c in "Mi<b>ra") m_Screen.Input.TellTyped(c); });
        // W also moves the left stick, so both the key and the stick must stay silent while the
        // field is being edited.
        m_Screen.Do(() => m_Screen.Input.Tell(EKey.W, true));
        Assert.False(m_Screen.Input.IsHeld(EKey.W));
        Assert.Equal(Vector2.Zero, m_Screen.Input.LeftStick);
        m_Screen.Press(EKey.Backspace);
        m_Screen.Press(EKey.Home);
        m_Screen.Press(EKey.Delete);
        m_Screen.Press(EKey.Return);
        Assert.Equal(["i<b>", "ended i<b>"], m_Screen.TakeHeard().TakeLast(2));
        // W was never let go, so the game finds it held again once the field has ended.
        m_Screen.Game.Frames();
        Assert.True(m_Screen.Input.IsHeld(EKey.W));
        // What looks like a tag reaches the text as the player typed it.
        Assert.Equal("i<b>", field.Object.Find("Words")!.Get<Text>()!.Value);
    }

    [Fact]
    public void A_letter_of_several_characters_is_one_for_caret_and_keys()
    {
        var field = m_Screen.Box<InputField>("Field", 0, 0, 300, 40);
        new SceneObject("Words", field.Object).Add<Text>();
        var caret = new SceneObject("Caret", field.Object).Add<Area>();
        m_Screen.Click(10, 10);
        // The thumb and its skin tone are four UTF-16 characters, told one by one, but a single
        // letter to a reader.
        Type("a👍🏽");
        float end = caret.AnchoredPosition.X;
        // One step goes over the whole sign, to between it and the a. There b is typed, and one
        // Delete takes away all four characters.
        m_Screen.Press(EKey.LeftArrow);
        Assert.InRange(caret.AnchoredPosition.X, 1, end - 1);
        Type("b");
        m_Screen.Press(EKey.Delete);
        Assert.Equal("ab", field.Value);

        void Type(string text) => m_Screen.Do(() => { foreach (char c in text) m_Screen.Input.TellTyped(c); });
    }

    [Fact]
    public void A_view_scrolls_by_wheel_and_drag_and_to_what_is_selected()
    {
        var view = m_Screen.Box("View", 0, 0, 200, 100).Add<ScrollView>();
        view.Object.Add<Mask>();
        var content = m_Screen.Box("Content", 0, 0, 200, 400, view.Object);
        var last = m_Screen.Box("Last", 0, 0, 200, 40, content);
        m_Screen.Game.Frames(2);
        // A vertical position of 1 is the top and 0 the bottom. The last box lies at the foot of
        // the content, so it starts out of view.
        Assert.Equal(1, view.NormalizedPosition.Y);
        Assert.False(Visible(last));
        m_Screen.Move(100, 50);
        // The content is 300 higher than the view, so 0.7 to 0.8 means that one notch moves it by
        // 60 to 90.
        m_Screen.Input.TellWheel(-1);
        m_Screen.Game.Seconds(1);
        Assert.InRange(view.NormalizedPosition.Y, 0.7, 0.8);
        view.Reveal(last.Get<Area>()!);
        m_Screen.Game.Seconds(1);
        Assert.True(Visible(last));
        view.NormalizedPosition = new(0, 1);
        m_Screen.Down();
        // Pulling up by 40 of 300 lowers the position by 0.13, to about 0.87.
        m_Screen.Move(100, 90);
        m_Screen.Up();
        Assert.InRange(view.NormalizedPosition.Y, 0.8, 0.95);

        // The box is shrunk by one on each side, so that touching the edge of the view does not
        // count as being seen.
        bool Visible(SceneObject o) => view.Get<Area>()!.WorldRect().Overlaps(o.Get<Area>()!.WorldRect().Grow(-1));
    }
}
