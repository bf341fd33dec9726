using System.Numerics;
using PawBrawl.Engine.Input;

namespace PawBrawl.Services.Input;

/// <summary>A pad whose buttons are keys to the engine.</summary>
public class GenericGamepad : GamepadComponent
{
    readonly EKey[] m_Buttons = new EKey[(int)EGamepadButton.Count];

    public override EGamepadType GamepadType => EGamepadType.Generic;

    public override EButtonState GetButton(EGamepadButton button, EHandleType handle, int playerIdx) => ConvertKeyCode(m_Buttons[(int)button]);

    public override Vector2 GetStick(EHandleType handle, int playerIdx) =>
        handle == EHandleType.Left && World.Loop.TryGet<InputDevices>() is { } devices ? new(devices.Axis("Horizontal"), devices.Axis("Vertical")) : Vector2.Zero;

    /// <summary>A name that is no key leaves the button without one.</summary>
    protected override void ConvertButton(EGamepadButton button, string keyCode) =>
        m_Buttons[(int)button] = Enum.TryParse(keyCode, out EKey key) ? key : EKey.None;
}
