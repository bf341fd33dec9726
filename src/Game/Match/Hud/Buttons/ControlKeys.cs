using PawBrawl.Data.Creatures;
using PawBrawl.Engine.Input;
using PawBrawl.Match.Control;
using PawBrawl.Match.Hud.Buddies;
using PawBrawl.Match.Hud.Devices;
using PawBrawl.Match.Hud.Talk;

namespace PawBrawl.Match.Hud.Buttons;

/// <summary>
/// Keys and a pad's buttons for the controls on the screen: 1 to 3 or X, Y and B the buddies, Q or the right bumper the ultimate,
/// T or the left trigger the wheel to talk, Escape or Start the settings.
/// Pressed shortly they do the obvious; held, the pointer or a stick says where. Escape, the right mouse button or the left
/// bumper lets it be. A control that is not on the screen does nothing. A key that goes down while another is held has its
/// turn after that one.
/// </summary>
[UpdateOrder(-19)]
public sealed class ControlKeys : TQBehaviour
{
    /// <summary>Seconds until a held key aims, and for which one waits that could do nothing yet.</summary>
    const double c_WantsToAim = 0.15, c_Patience = 1.5;

    static readonly EKey[] s_Keys =
    [
        EKey.T, Pad(EPadButton.LeftTrigger), EKey.Alpha1, Pad(EPadButton.West), EKey.Alpha2, Pad(EPadButton.North),
        EKey.Alpha3, Pad(EPadButton.East), EKey.Q, Pad(EPadButton.RightBumper),
    ];

    readonly PadAim m_PadAim = new();

    /// <summary>What went down and has not had its turn, and since when.</summary>
    readonly List<(EKey Key, double Since)> m_Pressed = [];
    IKeyButton? m_Held;
    EKey m_HeldKey;
    double m_HeldSince, m_FreeSince;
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
        if (isLeaving) m_Pressed.Clear();
        // Ctrl with another key is a developers' command.
        else if (!devices.IsHeld(EKey.LeftControl)) FindPressed(devices);
        bool isCancelled = m_Held != null && Hold(devices, isLeaving);
        if (m_Held == null && !isCancelled) PressNext(devices);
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
        m_Pressed.Clear();
        Cancel();
        PlayerControls.IsPlacing = false;
    }

    static EKey Pad(EPadButton button) => EKey.JoystickButton0 + (int)button;
    static bool IsPad(EKey key) => key >= EKey.JoystickButton0;

    void FindPressed(InputDevices devices)
    {
        foreach (var key in s_Keys)
            if (devices.WentDown(key) && !IsWaiting(key) && (m_Held == null || ControlOf(key) != m_Held)) m_Pressed.Add((key, World.Clock.RealTime));
    }

    bool IsWaiting(EKey key) => m_Pressed.Exists(other => other.Key == key);

    void PressNext(InputDevices devices)
    {
        for (int i = 0; i < m_Pressed.Count && m_Held == null;)
        {
            var (key, since) = m_Pressed[i];
            if (ControlOf(key) is { IsBusy: true } && World.Clock.RealTime < Math.Max(since, m_FreeSince) + c_Patience)
            {
                i++;
                continue;
            }
            m_Pressed.RemoveAt(i);
            Press(key);
        }
        if (m_Held == null && !devices.IsHeld(EKey.LeftControl) && (devices.WentDown(EKey.Escape) || devices.WentDown(Pad(EPadButton.Start)))) PawBrawlGameUI.Instance.Live()?.GoBack();
    }

    void Press(EKey key)
    {
        var control = ControlOf(key);
        // The open wheel lies over the other controls.
        if (Wheel is { IsOpen: true } wheel && control != wheel) return;
        if (control is Component { Object.ActiveInHierarchy: false } || control?.PressKey() != true) return;
        (m_Held, m_HeldKey, m_HeldSince, m_Aims) = (control, key, World.Clock.RealTime, false);
        m_PadAim.Begin();
    }

    void Release()
    {
        var held = m_Held;
        (m_Held, m_FreeSince) = (null, World.Clock.RealTime);
        held?.ReleaseKey();
    }

    void Cancel()
    {
        var held = m_Held;
        m_Held = null;
        held?.CancelKey();
    }

    static IKeyButton? ControlOf(EKey key) => (Array.IndexOf(s_Keys, key) / 2) switch
    {
        0 => Wheel,
        1 => Buddy(EUnitType.Buddy1),
        2 => Buddy(EUnitType.Buddy2),
        3 => Buddy(EUnitType.Buddy3),
        _ => PawBrawlUI.Instance.Live()?.VoduzUltimateAction,
    };

    static CommsWheelInGameRenderer? Wheel => PawBrawlGameUI.Instance.Live() is { CommsWheel: { ActiveInHierarchy: true } } ui ? ui.Wheel : null;
    static BuddyInvokerUI? Buddy(EUnitType unit) => BuddyInvokerManager.Instance.Live()?.InvokerBtns.GetValueOrDefault(unit);
}
