using PawBrawl.Engine.Input;

namespace PawBrawl.Match.Hud.Devices;

/// <summary>Knows what the player touched last: keys and mouse, a pad, or the screen.</summary>
[UpdateOrder(-30)]
public sealed class DeviceWatch : TQBehaviour
{
    /// <summary>Pixels in a frame; a table that shakes is no player.</summary>
    const float c_MouseMoves = 3;

    /// <summary>Common to all: who comes into a new scene with a pad in his hands still has it there.</summary>
    static EControlDevice s_Last;

    public EControlDevice Current { get; private set; }
    public event Action<EControlDevice>? Changed;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (World.Loop.TryGet<InputDevices>() is { } devices && Touched(devices) is { } device) s_Last = device;
        if (s_Last == Current) return;
        Current = s_Last;
        Changed?.Invoke(Current);
    }

    static EControlDevice? Touched(InputDevices devices)
    {
        foreach (var finger in devices.Fingers)
            if (finger.Phase == ETouchPhase.Began && !(finger.Id == 0 && devices.MouseIsFinger)) return EControlDevice.Touch;
        if (devices.PadStick != default || devices.RightStick != default) return EControlDevice.Pad;
        if (devices.AnyKey)
        {
            for (var button = EKey.JoystickButton0; button <= EKey.JoystickButton19; button++)
                if (devices.IsHeld(button)) return EControlDevice.Pad;
            return EControlDevice.Keys;
        }
        return devices.MouseDelta.Length() > c_MouseMoves ? EControlDevice.Keys : null;
    }
}
