using System.Numerics;
using PawBrawl.Data.Creatures;
using PawBrawl.Data.Loadouts;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.Summoning;
using PawBrawl.Match.Units;

namespace PawBrawl.Game.Tests.Match.Screens;

/// <summary>Somebody in a match with all that he can press, and the devices he does it with.</summary>
public abstract class HudGame : IDisposable
{
    private protected readonly ArenaGame m_Arena = new();
    private protected readonly InputDevices m_Devices;
    private protected readonly VoduzNetworker m_Avatar, m_Enemy;
    private protected int m_Orders, m_Ultimates;

    protected HudGame()
    {
        m_Devices = m_Arena.OpenScreen();
        m_Enemy = m_Arena.AddEnemy(new(0, 0, 2));
        m_Avatar = m_Arena.AddPlayer(Vector3.Zero);
        m_Avatar.SetBuddyTeams(new() { [EUnitType.Buddy1] = new BuddySlot(nameof(EBuddy.Ridev)) });
        m_Avatar.Ultimate = "MeateorCreator";
        m_Avatar.OnBuddyInput += _ => m_Orders++;
        m_Avatar.OnUltimateUse += () => m_Ultimates++;
        m_Arena.Frames(3);
    }

    public void Dispose() => m_Arena.Dispose();

    /// <param name="place">In the arena, to drag or point to; none for a short press.</param>
    protected void Hold(EControlDevice device, string control, EKey key, EPadButton button, Vector3? place, float seconds, bool cancels = false)
    {
        var center = CenterOf(control);
        var pixel = place is { } p ? PixelOf(p) : center;
        if (device == EControlDevice.Touch)
        {
            // The first touch brings the buttons to the thumb.
            if (PawBrawlUI.Instance!.Device != EControlDevice.Touch) Tap(new(500, 700));
            center = CenterOf(control);
            m_Devices.TellFinger(1, center, true);
            m_Arena.Frames(2);
            if (place != null) m_Devices.TellFinger(1, pixel, true);
            m_Arena.Seconds(seconds);
            if (cancels) m_Devices.TellFinger(1, center, true);
            m_Arena.Frames(2);
            m_Devices.TellFinger(1, place != null && !cancels ? pixel : center, false);
            m_Arena.Frames(2);
            return;
        }
        var pressed = device == EControlDevice.Pad ? EKey.JoystickButton0 + (int)button : key;
        m_Devices.TellMouse(pixel);
        m_Devices.Tell(pressed, true);
        m_Arena.Frames(2);
        if (device == EControlDevice.Pad && place is { } to) m_Devices.TellSticks(Vector2.Zero, new Vector2(-to.X, to.Z) / (control == "Button1" ? 10 : 9)); // the camera looks along z: x is to the left
        m_Arena.Seconds(seconds);
        if (cancels) m_Devices.Tell(device == EControlDevice.Pad ? EKey.JoystickButton0 + (int)EPadButton.LeftBumper : EKey.Escape, true);
        m_Arena.Frames(2);
        m_Devices.Tell(pressed, false);
        m_Devices.TellSticks(Vector2.Zero, Vector2.Zero);
        m_Arena.Frames(2);
        m_Devices.Tell(EKey.Escape, false);
        m_Devices.Tell(EKey.JoystickButton0 + (int)EPadButton.LeftBumper, false);
        m_Arena.Frames(2);
    }

    protected static Vector2 PixelOf(Vector3 place) => Visuals.Current.MainCamera!.WorldToScreen(place).XY();
    protected static Vector2 CenterOf(string control) => World.Find(control)!.Get<Area>()!.WorldRect().Center;

    protected void Tap(Vector2 place)
    {
        m_Devices.TellFinger(1, place, true);
        m_Arena.Frames(2);
        m_Devices.TellFinger(1, place, false);
        m_Arena.Frames(3);
    }
}
