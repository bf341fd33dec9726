/*
 * Plays a pad on the keyboard: the left stick comes from the keypad, buttons from the keys that
 * the base class holds, and motion from random numbers.
 */
using System.Numerics;
using PawBrawl.Engine.Input;

namespace PawBrawl.Services.Input;

/// <summary>The keyboard as a pad. While H is held in development it also moves wildly about.</summary>
public sealed class KeyboardGamepad : GenericGamepad
{
    const float c_Wildness = 10, c_Round = 360;

    public override EGamepadType GamepadType => EGamepadType.Keyboard;
    public override bool HasSixAxis => World.Options.Development && World.Loop.TryGet<InputDevices>()?.IsHeld(EKey.H) == true;

    public override Vector2 GetStick(EHandleType handle, int playerIdx)
    {
        if (handle != EHandleType.Left || World.Loop.TryGet<InputDevices>() is not { } keys) return Vector2.Zero;
        // Opposite keys cancel out; 6 and 8 in the same frame give (1, 1), which is not scaled to
        // length 1.
        return new(Way(EKey.Keypad6) - Way(EKey.Keypad4), Way(EKey.Keypad8) - Way(EKey.Keypad2));

        // Counts only the frame of the press, so a held key gives one step and then 0.
        float Way(EKey key) => keys.WentDown(key) ? 1 : 0;
    }

    public override Vector3 GetSixAxisAcceleration(EHandleType handle, int playerIdx) => InsideSphere() * c_Wildness;
    public override Vector3 GetSixAxisAngularVelocity(EHandleType handle, int playerIdx) => InsideSphere() * c_Wildness;
    public override Quaternion GetSixAxisRotation(EHandleType handle, int playerIdx) => Angles.ToRotation(InsideSphere() * c_Round);

    static Vector3 InsideSphere()
    {
        // Draws from a cube until a point lies in the unit sphere: (0.9, 0.9, 0) has squared
        // length 1.62 and is drawn again.
        while (true)
        {
            var point = new Vector3(Lehmer.Range(-1f, 1f), Lehmer.Range(-1f, 1f), Lehmer.Range(-1f, 1f));
            if (point.LengthSquared() <= 1) return point;
        }
    }
}
