using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Control;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match.Screens;

/// <summary>What somebody held as he was knocked out, or as his controls went, is forgotten when they are back.</summary>
public sealed class FallenPlayerTests : HudGame
{
    [Fact]
    public void Who_was_knocked_out_while_he_held_a_button_has_all_of_them_when_he_is_back()
    {
        Tap(new(500, 700));
        m_Avatar.FillUtimate();
        m_Arena.Frames(3);
        foreach (string control in (string[])["Button1", "VoduzUltimateActionBtn"])
        {
            m_Devices.TellFinger(1, CenterOf(control), true);
            m_Arena.Frames(2);
            m_Devices.TellFinger(1, PixelOf(new(4, 0, 0)), true);
            m_Arena.Frames(5);
            m_Avatar.ForceKill();
            m_Arena.Frames(2);
            PawBrawlUI.Instance!.SetEnableUI(false);
            m_Devices.TellFinger(1, PixelOf(new(4, 0, 0)), false);
            m_Arena.Frames(2);
            m_Avatar.Respawn(Vector3.Zero);
            m_Arena.Seconds(0.5);
            PawBrawlUI.Instance.SetEnableUI(true);
            m_Arena.Frames(2);
        }
        Assert.Equal((0, 0), (m_Orders, m_Ultimates));
        Hold(EControlDevice.Touch, "VoduzUltimateActionBtn", EKey.Q, EPadButton.RightBumper, new(-4, 0, 0), 0.4f);
        m_Arena.Until(() => m_Ultimates == 1);
        Hold(EControlDevice.Touch, "Button1", EKey.Alpha1, EPadButton.West, new(4, 0, 0), 0.4f);
        m_Arena.Until(() => m_Orders == 1);
    }

    [Fact]
    public void A_blow_that_was_aimed_when_the_controls_went_does_not_come_with_them()
    {
        m_Devices.TellSticks(Vector2.Zero, Vector2.UnitX);
        m_Arena.Frames(5);
        PawBrawlUI.Instance!.SetEnableUI(false);
        m_Devices.TellSticks(Vector2.Zero, Vector2.Zero);
        m_Arena.Frames(2);
        int blows = 0;
        void Count() => blows++;
        PlayerControls.OnAttack += Count;
        PawBrawlUI.Instance.SetEnableUI(true);
        m_Arena.Frames(5);
        PlayerControls.OnAttack -= Count;
        Assert.Equal(0, blows);
    }

    [Fact]
    public void A_wheel_that_was_still_opening_when_its_player_fell_leaves_nothing_behind()
    {
        m_Devices.Tell(EKey.T, true);
        m_Devices.Tell(EKey.T, false);
        m_Arena.Frames(3);
        m_Avatar.ForceKill();
        m_Arena.Seconds(2);
        m_Avatar.Respawn(Vector3.Zero);
        m_Arena.Frames(3);
        Assert.Equal((null, true), (World.Find("CloseButton"), World.Find("OpenButton")!.Get<Button>()!.Interactable));
    }

    [Fact]
    public void An_ultimate_that_was_aimed_by_its_fallen_player_is_let_be()
    {
        m_Avatar.FillUtimate();
        m_Arena.Frames(3);
        m_Devices.TellMouse(PixelOf(new(-4, 0, 0)));
        m_Devices.Tell(EKey.Q, true);
        m_Arena.Seconds(0.4);
        m_Avatar.ForceKill();
        m_Arena.Seconds(0.5);
        m_Avatar.Respawn(Vector3.Zero);
        m_Arena.Seconds(0.5);
        m_Devices.Tell(EKey.Q, false);
        m_Arena.Seconds(1);
        Assert.Equal(0, m_Ultimates);
    }
}
