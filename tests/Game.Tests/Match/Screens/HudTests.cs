using System.Numerics;
using PawBrawl.Data.Saves;
using PawBrawl.Data.Sheets.Match;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Control;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.Hud.Displays;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match.Screens;

/// <summary>A match is played by devices alone: keys, a pad, fingers.</summary>
public sealed class HudTests : HudGame
{
    const float c_Full = 100;

    [Theory]
    [InlineData(EControlDevice.Keys)]
    [InlineData(EControlDevice.Pad)]
    [InlineData(EControlDevice.Touch)]
    public void Every_device_walks_strikes_calls_a_buddy_where_it_points_and_lets_the_ultimate_go_once(EControlDevice device)
    {
        Hold(device, "MainBtn", EKey.E, EPadButton.South, null, 0.05f);
        m_Arena.Until(() => m_Enemy.Life < c_Full);
        Assert.Equal(device, PawBrawlUI.Instance!.Device);

        Hold(device, "Button1", EKey.Alpha1, EPadButton.West, new(4, 0, 0), 0.4f);
        m_Arena.Until(() => BuddyNetworker.Buddies.Count == 1);
        Assert.InRange(Vector3.Distance(new(4, 0, 0), BuddyNetworker.Buddies[0].Object.Position), 0, 1.5f);

        m_Avatar.FillUtimate();
        m_Arena.Frames(3);
        Hold(device, "VoduzUltimateActionBtn", EKey.Q, EPadButton.RightBumper, new(-4, 0, 0), 0.4f);
        m_Arena.Until(() => m_Ultimates > 0);
        m_Arena.Seconds(1);
        Assert.Equal((1, 1), (m_Orders, m_Ultimates));
    }

    [Fact]
    public void A_key_calls_a_buddy_as_near_as_it_can_come_to_the_mouse()
    {
        Hold(EControlDevice.Keys, "Button1", EKey.Alpha1, EPadButton.West, new(14, 0, 0), 0.4f);
        m_Arena.Until(() => BuddyNetworker.Buddies.Count == 1);
        var place = BuddyNetworker.Buddies[0].Object.Position;
        Assert.True(place.X > 8 && Math.Abs(place.Z) < 1.5f, $"{place}");
    }

    [Theory]
    [InlineData(EControlDevice.Keys)]
    [InlineData(EControlDevice.Pad)]
    [InlineData(EControlDevice.Touch)]
    public void What_is_being_placed_can_be_taken_back(EControlDevice device)
    {
        Hold(device, "Button1", EKey.Alpha1, EPadButton.West, new(4, 0, 0), 0.4f, cancels: true);
        m_Arena.Seconds(0.5);
        Assert.Equal((0, 0), (m_Orders, BuddyNetworker.Buddies.Count));
        Hold(device, "Button1", EKey.Alpha1, EPadButton.West, null, 0.05f);
        m_Arena.Until(() => m_Orders == 1);
    }

    [Theory]
    [InlineData("1+ Q+ 1- Q-")]
    [InlineData("1+ Q+ Q- 1-")]
    [InlineData("Q+ 1+ Q- 1-")]
    public void No_key_is_lost_that_goes_down_while_another_is_held(string keys)
    {
        m_Avatar.FillUtimate();
        m_Arena.Frames(3);
        foreach (var key in keys.Split(' '))
        {
            m_Devices.Tell(key[0] == '1' ? EKey.Alpha1 : EKey.Q, key[1] == '+');
            m_Arena.Frames(4);
        }
        m_Arena.Until(() => (m_Orders, m_Ultimates) == (1, 1));
    }

    [Fact]
    public void Who_turns_to_another_window_while_he_places_a_buddy_calls_none()
    {
        m_Devices.TellMouse(PixelOf(new(4, 0, 0)));
        m_Devices.Tell(EKey.Alpha1, true);
        m_Arena.Seconds(0.3);
        World.Loop.HasFocus = false;
        m_Devices.Tell(EKey.Alpha1, false);
        m_Arena.Seconds(0.5);
        Assert.Equal(0, m_Orders);
    }

    [Fact]
    public void A_buddys_button_shows_its_life()
    {
        Hold(EControlDevice.Keys, "Button1", EKey.Alpha1, EPadButton.West, new(4, 0, 0), 0.4f);
        m_Arena.Until(() => BuddyNetworker.Buddies is [{ IsEntrySkillState: false }]);
        var buddy = BuddyNetworker.Buddies[0];
        foreach (int part in (int[])[2, 4])
        {
            buddy.Life = buddy.LifeMax / part;
            m_Arena.Seconds(0.8);
        }
        Assert.Equal(0.25f, Shown(), 2);
        m_Avatar.InvokersActivated = false;
        m_Arena.Frames(3);
        buddy.Life = buddy.LifeMax / 2;
        m_Avatar.InvokersActivated = true;
        m_Arena.Seconds(0.5);
        Assert.Equal(0.5f, Shown(), 2);

        static float Shown() => World.Find("Button1")!.Find("AboveHealthBarGauge")!.Get<Image>()!.FillAmount;
    }

    [Fact]
    public void A_mouse_that_points_for_a_key_may_cross_the_buddys_button()
    {
        m_Devices.TellMouse(PixelOf(new(4, 0, 0)));
        m_Devices.Tell(EKey.Alpha1, true);
        m_Arena.Seconds(0.3);
        foreach (var place in (Vector2[])[CenterOf("Button1"), PixelOf(new(4, 0, 0))])
        {
            m_Devices.TellMouse(place);
            m_Arena.Frames(3);
        }
        m_Devices.Tell(EKey.Alpha1, false);
        m_Arena.Until(() => m_Orders == 1);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Who_lets_go_of_the_weapons_button_aims_no_more(bool holdsToFire)
    {
        new SceneObject("Saves").Add<MainSave>();
        MainSave.GameplayHoldToFire = holdsToFire;
        int released = 0;
        void Count() => released++;
        PlayerControls.OnReleaseTarget += Count;
        Hold(EControlDevice.Touch, "MainBtn", EKey.E, EPadButton.South, new(4, 0, 0), 0.5f);
        PlayerControls.OnReleaseTarget -= Count;
        Assert.Equal((1, false), (released, World.Find("MainBtn")!.Find("HoldDirection")!.Active));
    }

    [Theory]
    [InlineData(EControlDevice.Keys)]
    [InlineData(EControlDevice.Pad)]
    [InlineData(EControlDevice.Touch)]
    public void Every_device_picks_a_message_which_closes_the_wheel(EControlDevice device)
    {
        var wheel = PawBrawlGameUI.Instance!.CommsWheel.Find("CommsWheel")!;
        if (device == EControlDevice.Touch)
        {
            Tap(CenterOf("OpenButton"));
            m_Arena.Seconds(0.7);
            Tap(CenterOf("CommsWheelSlot_02"));
        }
        else
        {
            var key = device == EControlDevice.Keys ? EKey.T : EKey.JoystickButton0 + (int)EPadButton.LeftTrigger;
            m_Devices.Tell(key, true);
            m_Arena.Seconds(0.4);
            if (device == EControlDevice.Keys) m_Devices.TellMouse(CenterOf("CommsWheelSlot_02"));
            else m_Devices.TellSticks(Vector2.Zero, Vector2.UnitX);
            m_Arena.Seconds(0.4);
            m_Devices.Tell(key, false);
            m_Devices.TellSticks(Vector2.Zero, Vector2.Zero);
        }
        m_Arena.Until(() => !wheel.Active);
        m_Arena.Seconds(0.7);
        Assert.False(World.Find("OpenButton")!.Get<Button>()!.Interactable, "After a message it refills.");
    }

    [Theory]
    [InlineData("Button1")]
    [InlineData("VoduzUltimateActionBtn")]
    [InlineData("MainBtn")]
    public void Who_stands_behind_a_button_is_seen_until_it_is_pointed_at(string control)
    {
        var look = World.Find(control)!.Get<CanvasGroup>()!;
        m_Arena.Seconds(0.5);
        Assert.Equal(1, look.Alpha);
        var (eye, way) = Visuals.Current.MainCamera!.ScreenToRay(CenterOf(control));
        m_Enemy.RPC_Teleport(eye - way * (eye.Y / way.Y));
        m_Arena.Until(() => look.Alpha < 0.6f);
        m_Devices.TellMouse(CenterOf(control));
        m_Arena.Until(() => look.Alpha == 1);
    }

    [Fact]
    public void The_seconds_of_a_buddy_that_rests_stay_while_another_one_is_called()
    {
        var number = World.Find("Button1")!.Find("CountDownText")!.Get<Text>()!;
        Hold(EControlDevice.Keys, "Button1", EKey.Alpha1, EPadButton.West, null, 0.05f);
        m_Arena.Until(() => BuddyNetworker.Buddies is [{ IsEntrySkillState: false }]);
        float rest = BuddyNetworker.Buddies[0].BuddyStats!.KnockoutTime * PBGameplayRSD.Instance.BuddyKOCooldownFactor - PBGameplayRSD.Instance.BuddyKODuration;
        BuddyNetworker.Buddies[0].ForceKill();
        m_Arena.Until(() => int.TryParse(number.Value, out _));
        Assert.InRange(int.Parse(number.Value), rest - 1, MathF.Ceiling(rest));
        m_Avatar.InvokersActivated = false;
        m_Arena.Frames(3);
        Assert.True(int.TryParse(number.Value, out _), $"'{number.Value}'");
    }

    [Fact]
    public void Sticks_and_buttons_of_a_pad_press_nothing_on_the_screen_while_they_steer_the_avatar()
    {
        m_Devices.TellSticks(Vector2.UnitX, Vector2.Zero);
        m_Arena.Seconds(0.5);
        m_Devices.Tell(EKey.JoystickButton0, true);
        m_Arena.Frames(2);
        Assert.Null(UserInterface.Current!.Focus.Selected);
    }

    [Fact]
    public void The_first_touch_holds_the_control_that_comes_to_it()
    {
        m_Devices.TellFinger(1, new(152, 152), true);
        m_Arena.Frames(5);
        m_Devices.TellFinger(1, new(232, 152), true);
        m_Arena.Seconds(0.5);
        Assert.True(m_Avatar.Object.Position.Length() > 0.5f);
    }

    [Fact]
    public void An_ultimate_that_comes_to_the_first_touch_goes_where_that_finger_points()
    {
        Tap(new(500, 700));
        var button = CenterOf("VoduzUltimateActionBtn");
        m_Devices.Tell(EKey.D, true);
        m_Devices.Tell(EKey.D, false);
        m_Avatar.FillUtimate();
        m_Arena.Frames(5);
        Assert.NotEqual(button, CenterOf("VoduzUltimateActionBtn"));
        m_Devices.TellFinger(1, button, true);
        m_Arena.Frames(5);
        m_Devices.TellFinger(1, PixelOf(new(-4, 0, 0)), true);
        m_Arena.Seconds(0.4);
        m_Devices.TellFinger(1, PixelOf(new(-4, 0, 0)), false);
        m_Arena.Until(() => m_Ultimates == 1);
    }

    [Theory]
    [InlineData(1, "st")]
    [InlineData(2, "nd")]
    [InlineData(3, "rd")]
    [InlineData(11, "th")]
    public void Places_are_written_as_they_are_said(int rank, string suffix) => Assert.Equal(suffix, TopPlayersIndicatorUI.GetRankSuffix(rank));

    [Theory]
    [InlineData(66, 0)]
    [InlineData(67, 1)]
    [InlineData(199, 2)]
    [InlineData(900, 3)]
    public void A_bad_line_shows(int ping, int quality) => Assert.Equal(quality, NetworkQualityStatusIconUI.GetQuality(ping, 200, 4));
}
