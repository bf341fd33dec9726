using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Bodies;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Hud.Buttons;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Modes.ActionWorld.Facilities;

namespace PawBrawl.Modes.ActionWorld.Exploration;

/// <summary>
/// What the player walks and catches with: stick and buttons on the screen, or keys and a pad, whose names the buttons then
/// wear. The net shines while a wild creature is in reach.
/// </summary>
public sealed class WalkingControls : TQBehaviour
{
    /// <summary>Units from which a net can be thrown.</summary>
    public const float c_Reach = 3.5f;

    const string c_Catch = "CatchButton", c_Map = "OverworldButton", c_Ready = "disc-sun", c_Waits = "disc-calm", c_Key = "Key";

    static readonly (string Control, EKey Key, EPadButton Button, string KeyName, string ButtonName)[] s_Keys =
    [
        (c_Catch, EKey.E, EPadButton.South, "E", "A"),
        ("InventoryButton", EKey.B, EPadButton.North, "B", "Y"),
        (c_Map, EKey.M, EPadButton.East, "M", "B"),
    ];

    static readonly string[] s_OutOfDoors = ["Catch", "InventoryButton", c_Map];

    DeviceControls m_DeviceControls = null!;
    DeviceWatch m_Device = null!;
    VariableJoystick m_Joystick = null!;
    SceneObject m_Ready = null!, m_Amount = null!;
    Button m_CatchButton = null!;
    Text m_AmountText = null!;
    bool? m_IsReady;
    bool m_HasKeys, m_IsInside, m_HasOffer;

    /// <summary>The wild creature that a net would reach now.</summary>
    public static BuddyManager? InReach =>
        VoduzManager.Player is { } player && player != null && player.StateControlled?.FocusedBuddy is { } buddy && VoduzManager.CanRunCapture(buddy)
        && Vector3.Distance(buddy.Object.Position, player.Object.Position) < c_Reach ? buddy : null;

    /// <summary>Throws the net at who is in reach.</summary>
    public static void Catch()
    {
        if (InReach is { } buddy) VoduzManager.FireCapture(buddy);
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        FindComponent(out m_Joystick, "Joystick");
        FindComponent(out m_CatchButton, c_Catch);
        FindGameObject(out m_Ready, "Ready");
        FindGameObject(out m_Amount, "Amount");
        FindComponent(out m_AmountText, "AmountText");
        m_DeviceControls = Object.Add<DeviceControls>();
        m_DeviceControls.ScreenStick = () => m_Joystick.Live()?.Direction ?? Vector2.Zero;
        m_Device = Object.Add<DeviceWatch>();
        m_Device.Changed += UseDevice;
        UseDevice(m_Device.Current);
        CaptureNet.OnNetChanged += ShowAmount;
    }

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ShowAmount();
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        bool hadKeys = m_HasKeys, hasKeys = GameAppState.ActiveSubFsm?.TopState is ActionWorldPlayState { IsTopStateInHierarchy: true };
        TakeKeys(hasKeys);
        ShowReady(InReach != null);
        if (m_HasOffer != (PopupUI.Shown != null))
        {
            m_HasOffer = !m_HasOffer;
            UseDevice(m_Device.Current);
        }
        if (m_IsInside != Facility.InsideFacility) ShowButtons(m_IsInside = Facility.InsideFacility);
        // What has just closed a menu is not meant for the land.
        if (!hadKeys || !hasKeys || World.Loop.TryGet<InputDevices>() is not { } devices || devices.IsHeld(EKey.LeftControl)) return;
        foreach (var (control, key, button, _, _) in s_Keys)
        {
            bool isBack = control == c_Map && devices.WentDown(EKey.Escape);
            if (!isBack && !devices.WentDown(key) && !devices.WentDown(EKey.JoystickButton0 + (int)button)) continue;
            // Whoever offers something is nearer than any creature.
            if (control == c_Catch && PopupUI.Shown.Live() is { } offer) offer.FireClick();
            else if (!m_IsInside) Object.GetAbove<ActionWorldGameUI>()?.SimulateButtonPress(control);
        }
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        TakeKeys(false);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CaptureNet.OnNetChanged -= ShowAmount;
    }

    /// <summary>While he walks, keys choose no buttons.</summary>
    void TakeKeys(bool takes)
    {
        if (m_DeviceControls.Enabled == takes && m_HasKeys == takes) return;
        m_HasKeys = m_DeviceControls.Enabled = takes;
        if (UserInterface.Current is { } ui) ui.Focus.IsOff = takes;
    }

    /// <summary>In a room there is nothing to catch, and the way to the map leads through the door.</summary>
    void ShowButtons(bool isInside)
    {
        foreach (string name in s_OutOfDoors) Object.Find(name)?.SetActive(!isInside);
    }

    void ShowReady(bool isReady)
    {
        if (m_IsReady == isReady) return;
        m_IsReady = isReady;
        m_Ready.SetActive(isReady);
        if (m_CatchButton.Get<Image>() is { } face) face.Style = isReady ? c_Ready : c_Waits;
    }

    /// <summary>Only of nets that are used up.</summary>
    void ShowAmount()
    {
        var net = VoduzManager.Player.Live()?.CaptureNet.Live();
        bool isCounted = net is { NetUsage: EItemUsage.Unit, CaptureNetData.Amount: >= 0 };
        m_Amount.SetActive(isCounted);
        if (isCounted) m_AmountText.Value = $"{net!.CaptureNetData!.Amount}";
    }

    void UseDevice(EControlDevice device)
    {
        m_Joystick.Live()?.Object.SetActive(device == EControlDevice.Touch);
        foreach (var (control, _, _, key, button) in s_Keys) KeyNames.Show(Object.Find(control)?.Find(c_Key), device, key, button);
        // The key is theirs as long as somebody offers something.
        if (m_HasOffer) Object.Find(c_Catch)?.Find(c_Key)?.SetActive(false);
        // Offers come from pools; all of them listen to the same key.
        foreach (var cap in Object.Parent.Live()?.Find("WorldToScreenUI")?.FindAll(c_Key) ?? [])
            if (cap.Name == c_Key) KeyNames.Show(cap, device, "E", "A");
    }
}
