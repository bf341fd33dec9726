using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.Data.Collection;
using PawBrawl.Data.Sheets.Battle;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Control;
using PawBrawl.Match.Fighters;
using PawBrawl.Match.Hud.Buttons;

namespace PawBrawl.Modes.ActionWorld.Exploration;

/// <summary>
/// What the player walks and catches with: stick and buttons on the screen, or keys and a pad, whose names the buttons then
/// wear. The net shines while a wild creature is in reach.
/// </summary>
public sealed class WalkingControls : TQBehaviour
{
    /// <summary>Units from which a net can be thrown.</summary>
    public const float c_Reach = 3.5f;

    const string c_Ready = "disc-sun", c_Waits = "disc-calm";

    static readonly (string Control, EKey Key, EPadButton Button, string KeyName, string ButtonName)[] s_Keys =
    [
        ("CatchButton", EKey.E, EPadButton.South, "E", "A"),
        ("InventoryButton", EKey.B, EPadButton.North, "B", "Y"),
        ("OverworldButton", EKey.M, EPadButton.East, "M", "B"),
    ];

    DeviceControls m_DeviceControls = null!;
    DeviceWatch m_Device = null!;
    VariableJoystick m_Joystick = null!;
    SceneObject m_Ready = null!, m_Amount = null!;
    Button m_CatchButton = null!;
    Text m_AmountText = null!;
    bool? m_IsReady;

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
        FindComponent(out m_CatchButton, "CatchButton");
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
        bool hasKeys = GameAppState.ActiveSubFsm?.TopState is ActionWorldPlayState { IsTopStateInHierarchy: true };
        m_DeviceControls.Enabled = hasKeys;
        ShowReady(InReach != null);
        if (!hasKeys || World.Loop.TryGet<InputDevices>() is not { } devices || devices.IsHeld(EKey.LeftControl)) return;
        foreach (var (control, key, button, _, _) in s_Keys)
            if (devices.WentDown(key) || devices.WentDown(EKey.JoystickButton0 + (int)button)) Object.GetAbove<ActionWorldGameUI>()?.SimulateButtonPress(control);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        CaptureNet.OnNetChanged -= ShowAmount;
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
        bool isCounted = net is { NetUsage: EItemUsage.Unit, CaptureNetData: not null };
        m_Amount.SetActive(isCounted);
        if (isCounted) m_AmountText.Value = $"{Math.Max(0, net!.CaptureNetData!.Amount)}";
    }

    void UseDevice(EControlDevice device)
    {
        m_Joystick.Live()?.Object.SetActive(device == EControlDevice.Touch);
        foreach (var (control, _, _, key, button) in s_Keys)
        {
            if (Object.Find(control)?.Find("Key") is not { } cap) continue;
            cap.SetActive(device != EControlDevice.Touch);
            if (cap.Get<Image>() is { } face) face.Style = device == EControlDevice.Pad ? "pad-cap" : "key-cap";
            if (cap.GetBelow<Text>(includeInactive: true) is { } text) (text.Value, text.Role) = device == EControlDevice.Pad ? (button, "white") : (key, "");
        }
    }
}
