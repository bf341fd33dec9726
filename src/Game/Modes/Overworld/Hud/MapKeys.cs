using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Modes.Overworld.Landmarks;
using PawBrawl.Modes.Overworld.Ship;
using PawBrawl.Services.Input;

namespace PawBrawl.Modes.Overworld.Hud;

/// <summary>
/// Keys and pad on the map, where they fly and so cannot go from button to button: each button has one of its own and wears its
/// name. Over a boss, the key that explores meets him. A menu over the map has them for itself.
/// </summary>
public sealed class MapKeys : TQBehaviour
{
    const string c_Settings = "Menu";

    /// <summary>Half a land: the ship is over the boss.</summary>
    const float c_Reach = 0.5f;

    static readonly (string Control, EKey Key, EPadButton Button, string KeyName, string ButtonName)[] s_Keys =
    [
        ("PartyButton", EKey.Alpha1, EPadButton.West, "1", "X"),
        ("ExchangeButton", EKey.Alpha2, EPadButton.North, "2", "Y"),
        ("BattlePVPModeButton", EKey.Alpha3, EPadButton.RightBumper, "3", "R"),
        ("HomeButton", EKey.Escape, EPadButton.East, "Esc", "B"),
    ];

    /// <summary>Looks for a land while it is on.</summary>
    [Setting] string m_Explore = "ActionWorldToggle";

    Toggle? m_Toggle;
    DeviceWatch? m_Device;
    bool m_HasKeys, m_IsOverBoss;

    /// <summary>The boss below the ship.</summary>
    public static OverworldRaidBoss? InReach => ORBShip.Instance is { } ship && ORBShipMoveController.IsFree
        ? RaidBossSpawner.Instance.Live()?.Bosses.FirstOrDefault(boss => boss != null && boss.Object.ActiveInHierarchy && Vector2.Distance(boss.Object.Position.XZ(), ship.Object.Position.XZ()) < c_Reach) : null;

    /// <summary>What the player uses.</summary>
    public EControlDevice Device => m_Device.Live()?.Current ?? default;

    protected override void OnStart()
    {
        base.OnStart();
        if (FindComponent<Toggle>(out var toggle, m_Explore)) m_Toggle = toggle;
        m_Device = Object.Add<DeviceWatch>();
        m_Device.Changed += NameKeys;
        NameKeys(m_Device.Current);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        bool hadKeys = m_HasKeys;
        TakeKeys(OverworldPlayState.HasControl);
        if (m_IsOverBoss != (InReach != null))
        {
            m_IsOverBoss = !m_IsOverBoss;
            NameExplore(Device);
        }
        // What has just closed a menu is not meant for the map.
        if (!hadKeys || !m_HasKeys || m_Toggle == null || !m_Toggle.Object.ActiveInHierarchy) return;
        if (m_Toggle.IsOn)
        {
            if (IsDown(EKey.Escape, EPadButton.East)) m_Toggle.IsOn = false;
        }
        else if (IsDown(EKey.Return, EPadButton.South) || GamepadController.GetButtonDown(EKey.E))
        {
            if (InReach is { } boss) boss.Meet();
            else m_Toggle.IsOn = true;
        }
        else if (GamepadController.GetButtonDown(EKey.JoystickButton0 + (int)EPadButton.Start)) Object.Find(c_Settings)?.Get<Toggle>()?.IsOn = true;
        else if (Array.Find(s_Keys, static key => IsDown(key.Key, key.Button)).Control is { } pressed) Get<OverworldGameUI>()?.SimulateButtonPress(pressed);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        TakeKeys(false);
    }

    static bool IsDown(EKey key, EPadButton button) => GamepadController.GetButtonDown(key) || GamepadController.GetButtonDown(EKey.JoystickButton0 + (int)button);

    void NameKeys(EControlDevice device)
    {
        foreach (var (control, _, _, key, button) in s_Keys) KeyNames.Show(Object.Find(control)?.Find("Key"), device, key, button);
        NameExplore(device);
    }

    /// <summary>Over a boss its key is his.</summary>
    void NameExplore(EControlDevice device)
    {
        var cap = Object.Find(m_Explore)?.Find("Key");
        KeyNames.Show(cap, device, "E", "A");
        if (m_IsOverBoss && cap != null) cap.SetActive(false);
    }

    void TakeKeys(bool takes)
    {
        if (takes == m_HasKeys) return;
        m_HasKeys = takes;
        if (UserInterface.Current is { } ui) ui.Focus.IsOff = takes;
    }
}
