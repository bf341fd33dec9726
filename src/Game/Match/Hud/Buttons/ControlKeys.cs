using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Input;
using PawBrawl.Match.Control;
using PawBrawl.Match.Hud.Buddies;
using PawBrawl.Match.Hud.Devices;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>
/// Keys and a pad's buttons for the controls on the screen: 1 to 3 or X, Y and B the buddies, Q or the right bumper the ultimate,
/// T or the left trigger the wheel to talk, Escape or Start the settings.
/// Pressed shortly they do the obvious; held, the pointer or a stick says where. Escape, the right mouse button or the left
/// bumper lets it be. A control that is not on the screen does nothing.
/// </summary>
[UpdateOrder(-19)]
public sealed class ControlKeys : TQBehaviour
{
    const double c_WantsToAim = 0.15;

    readonly PadAim m_PadAim = new();
    IKeyButton? m_Held;
    EKey m_HeldKey;
    double m_HeldSince;
    bool m_Aims, m_HadFocus = true;

    /// <summary>What the player points with while he holds a key.</summary>
    public AimPointer Pointer => new(World.Get<InputDevices>().Mouse, IsKey: true, IsPad(m_HeldKey) ? m_PadAim.Stick : null);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (World.Loop.TryGet<InputDevices>() is not { } devices) return;
        // When the window loses the focus the system reports all keys as released. That is no release by the player.
        bool isLeaving = m_HadFocus && !World.Loop.HasFocus;
        m_HadFocus = World.Loop.HasFocus;
        bool isCancelled = m_Held != null && Hold(devices, isLeaving);
        // The next key may go down while the last one comes up.
        if (m_Held == null && !isCancelled) FindPressed(devices);
        PlayerControls.IsPlacing = m_Held != null;
    }

    /// <summary>Returns whether it was taken back.</summary>
    bool Hold(InputDevices devices, bool isLeaving)
    {
        m_PadAim.Update(devices);
        if (isLeaving || devices.WentDown(EKey.Escape) || devices.WentDown(EKey.Mouse1) || devices.WentDown(Pad(EPadButton.LeftBumper)))
        {
            Cancel();
            return true;
        }
        if (!devices.IsHeld(m_HeldKey)) Release();
        else if (!m_Aims && World.Clock.RealTime - m_HeldSince > c_WantsToAim)
        {
            m_Aims = true;
            m_Held!.AimByKey();
        }
        return false;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        Cancel();
        PlayerControls.IsPlacing = false;
    }

    static EKey Pad(EPadButton button) => EKey.JoystickButton0 + (int)button;
    static bool IsPad(EKey key) => key >= EKey.JoystickButton0;

    void FindPressed(InputDevices devices)
    {
        // Ctrl with another key is a developers' command.
        if (devices.IsHeld(EKey.LeftControl)) return;
        var wheel = PawBrawlGameUI.Instance.Live() is { CommsWheel: { ActiveInHierarchy: true } } ui ? ui.Wheel : null;
        Try(devices, EKey.T, EPadButton.LeftTrigger, wheel);
        if (m_Held == null && (devices.WentDown(EKey.Escape) || devices.WentDown(Pad(EPadButton.Start)))) PawBrawlGameUI.Instance.Live()?.GoBack();
        // The open wheel lies over the other controls.
        if (wheel is { IsOpen: true }) return;
        Try(devices, EKey.Alpha1, EPadButton.West, Buddy(EUnitType.Buddy1));
        Try(devices, EKey.Alpha2, EPadButton.North, Buddy(EUnitType.Buddy2));
        Try(devices, EKey.Alpha3, EPadButton.East, Buddy(EUnitType.Buddy3));
        Try(devices, EKey.Q, EPadButton.RightBumper, PawBrawlUI.Instance.Live()?.VoduzUltimateAction);
    }

    void Try(InputDevices devices, EKey key, EPadButton button, IKeyButton? control)
    {
        var down = devices.WentDown(key) ? key : devices.WentDown(Pad(button)) ? Pad(button) : EKey.None;
        if (m_Held != null || down == EKey.None || control is Component { Object.ActiveInHierarchy: false } || control?.PressKey() != true) return;
        (m_Held, m_HeldKey, m_HeldSince, m_Aims) = (control, down, World.Clock.RealTime, false);
        m_PadAim.Begin();
    }

    void Release()
    {
        var held = m_Held;
        m_Held = null;
        held?.ReleaseKey();
    }

    void Cancel()
    {
        var held = m_Held;
        m_Held = null;
        held?.CancelKey();
    }

    static BuddyInvokerUI? Buddy(EUnitType unit) => BuddyInvokerManager.Instance.Live()?.InvokerBtns.GetValueOrDefault(unit);
}
