using PawBrawl.Engine.Input;

namespace PawBrawl.Match.Control;

/// <summary>Knows what the player touched last: keys and mouse, a pad, or the screen.</summary>
[UpdateOrder(-30)]
public sealed class DeviceWatch : TQBehaviour
{
    /// <summary>Pixels in a frame; a table that shakes is no player.</summary>
    const float c_MouseMoves = 3;

    public EControlDevice Current { get; private set; }
    public event Action<EControlDevice>? Changed;

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (World.Loop.TryGet<InputDevices>() is not { } devices || Touched(devices) is not { } device || device == Current) return;
        Current = device;
        Changed?.Invoke(device);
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
