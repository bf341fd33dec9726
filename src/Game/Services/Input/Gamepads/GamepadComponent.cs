/*
 * Gives every kind of pad the same questions with neutral answers, so a kind overrides only what
 * it has. Initialize reads the table row for GamepadType and passes each button's input to
 * ConvertButton; ConvertKeyCode turns a key into a button state.
 */
using System.Numerics;
using PawBrawl.Engine.Input;

namespace PawBrawl.Services.Input;

/// <summary>A kind of pad. The sheet "Gamepad" says which of its inputs is which button of the game.</summary>
public abstract class GamepadComponent : TQObject
{
    public virtual EGamepadType GamepadType => EGamepadType.Count;
    public virtual bool HasSixAxis => false;

    /// <summary>
    /// Released is the lowest state and a zero stick has no length, so these defaults never win
    /// when GamepadController compares its pads.
    /// </summary>
    public virtual EButtonState GetButton(EGamepadButton button, EHandleType handle, int playerIdx) => EButtonState.Released;
    public virtual Vector2 GetStick(EHandleType handle, int playerIdx) => Vector2.Zero;
    public virtual Vector3 GetSixAxisAcceleration(EHandleType handle, int playerIdx) => Vector3.Zero;
    public virtual Vector3 GetSixAxisAngularVelocity(EHandleType handle, int playerIdx) => Vector3.Zero;
    public virtual Quaternion GetSixAxisRotation(EHandleType handle, int playerIdx) => Quaternion.Identity;
    public virtual Color GetMainColor(EHandleType handle, int playerIdx) => Color.Black;
    public virtual Color GetSubColor(EHandleType handle, int playerIdx) => Color.White;

    /// <summary>Told at the start which input a button has.</summary>
    protected virtual void ConvertButton(EGamepadButton button, string keyCode) { }

    public override void Initialize()
    {
        base.Initialize();
        // Calls ConvertButton from within Initialize, so a derived class must have ready whatever
        // its override fills before it calls base.Initialize. With Count no row is looked up.
        if (GamepadType != EGamepadType.Count) ConvertGamepadButtons();
    }

    /// <summary>
    /// WentDown is asked before IsHeld so that the first frame gives OnPress, not Pressed. Without
    /// input devices, or with EKey.None, the answer is Released.
    /// </summary>
    public static EButtonState ConvertKeyCode(EKey key) =>
        World.Loop.TryGet<InputDevices>() is not { } keys || key == EKey.None ? EButtonState.Released
        : keys.WentDown(key) ? EButtonState.OnPress
        : keys.WentUp(key) ? EButtonState.OnRelease
        : keys.IsHeld(key) ? EButtonState.Pressed : EButtonState.Released;

    void ConvertGamepadButtons()
    {
        if (GamepadRSD.GetGamepad(GamepadType) is not { } row) return;
        ConvertButton(EGamepadButton.Left, row.Button_Left);
        ConvertButton(EGamepadButton.Right, row.Button_Right);
        ConvertButton(EGamepadButton.Up, row.Button_Up);
        ConvertButton(EGamepadButton.Down, row.Button_Down);
        ConvertButton(EGamepadButton.A, row.Button_A);
        ConvertButton(EGamepadButton.B, row.Button_B);
        ConvertButton(EGamepadButton.X, row.Button_X);
        ConvertButton(EGamepadButton.Y, row.Button_Y);
        ConvertButton(EGamepadButton.L, row.Button_L);
        ConvertButton(EGamepadButton.R, row.Button_R);
        ConvertButton(EGamepadButton.Start, row.Button_Start);
        ConvertButton(EGamepadButton.Select, row.Button_Select);
    }
}
