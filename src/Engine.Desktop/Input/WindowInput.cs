using System.Numerics;
using PawBrawl.Engine.Input;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Input;

/// <summary>Mouse, keyboard and the pad that was touched last, as the window reports them.</summary>
public sealed class WindowInput : IInputSource
{
    const float c_Dead = 0.18f, c_Trigger = 0.4f;
    const int c_Pads = 4;

    static readonly (KeyboardKey Key, EKey Is)[] s_Keys = [.. Map()];
    static readonly Dictionary<KeyboardKey, EKey> s_Codes = s_Keys.ToDictionary(k => k.Key, k => k.Is);
    static readonly GamepadButton[] s_Pad =
    [
        GamepadButton.RightFaceDown, GamepadButton.RightFaceRight, GamepadButton.RightFaceLeft, GamepadButton.RightFaceUp, GamepadButton.LeftTrigger1, GamepadButton.RightTrigger1,
        GamepadButton.MiddleLeft, GamepadButton.MiddleRight, GamepadButton.LeftThumb, GamepadButton.RightThumb, GamepadButton.Middle,
        GamepadButton.LeftFaceUp, GamepadButton.LeftFaceDown, GamepadButton.LeftFaceLeft, GamepadButton.LeftFaceRight,
    ];

    readonly QuickClicks m_QuickClicks = new();
    Vector2 m_Mouse = new(-1);
    int m_Pad;

    public void Feed(InputDevices devices)
    {
        float height = Raylib.GetScreenHeight(), scale = Raylib.GetRenderHeight() / MathF.Max(1, height);
        // Counted from below it also moves when the window changes its height.
        var mouse = (new Vector2(0, height) + Raylib.GetMousePosition() * new Vector2(1, -1)) * scale;
        // A script may have put the pointer elsewhere; only real movement takes it back.
        if (mouse != m_Mouse) devices.TellMouse(mouse);
        m_Mouse = mouse;
        for (int i = 0; i < 7; i++) Tell(devices, EKey.Mouse0 + i, Raylib.IsMouseButtonPressed((MouseButton)i), Raylib.IsMouseButtonReleased((MouseButton)i));
        m_QuickClicks.Find(button => Tell(devices, EKey.Mouse0 + (int)button, true, true));
        devices.TellWheel(Raylib.GetMouseWheelMoveV().Y);
        foreach (var (key, code) in s_Keys)
        {
            Tell(devices, code, Raylib.IsKeyPressed(key) && !IsForWindow(key), Raylib.IsKeyReleased(key));
            if (Raylib.IsKeyPressedRepeat(key)) devices.TellRepeat(code);
        }
        // In a slow frame a key may have gone down and up again: only this list still has it.
        for (int key = Raylib.GetKeyPressed(); key > 0; key = Raylib.GetKeyPressed())
            if (s_Codes.TryGetValue((KeyboardKey)key, out var code) && !IsForWindow((KeyboardKey)key)) Tell(devices, code, true, Raylib.IsKeyUp((KeyboardKey)key));
        for (int letter = Raylib.GetCharPressed(); letter > 0; letter = Raylib.GetCharPressed())
            foreach (char c in char.ConvertFromUtf32(letter)) devices.TellTyped(c);
        FeedPad(devices);
    }

    public string? LetterOn(EKey key) => KeyboardLayout.LetterOn(key);

    void FeedPad(InputDevices devices)
    {
        int before = m_Pad;
        for (int i = 0; i < c_Pads; i++)
            if (Raylib.IsGamepadAvailable(i) && (!Raylib.IsGamepadAvailable(m_Pad) || IsTouched(i))) m_Pad = i;
        bool hasPad = Raylib.IsGamepadAvailable(m_Pad);
        if (!hasPad && !devices.HasPad) return;
        devices.HasPad = hasPad;
        bool isLetGo = !hasPad || m_Pad != before; // one that is pulled out or put aside holds nothing
        for (int i = 0; i < s_Pad.Length; i++)
        {
            if (isLetGo) devices.Tell(EKey.JoystickButton0 + i, false);
            Tell(devices, EKey.JoystickButton0 + i, Raylib.IsGamepadButtonPressed(m_Pad, s_Pad[i]), Raylib.IsGamepadButtonReleased(m_Pad, s_Pad[i]));
        }
        devices.TellSticks(Stick(GamepadAxis.LeftX, GamepadAxis.LeftY), Stick(GamepadAxis.RightX, GamepadAxis.RightY));
        devices.Tell(EKey.JoystickButton0 + (int)EPadButton.LeftTrigger, Raylib.GetGamepadAxisMovement(m_Pad, GamepadAxis.LeftTrigger) > c_Trigger);
        devices.Tell(EKey.JoystickButton0 + (int)EPadButton.RightTrigger, Raylib.GetGamepadAxisMovement(m_Pad, GamepadAxis.RightTrigger) > c_Trigger);
    }

    static bool IsForWindow(KeyboardKey key) => key == KeyboardKey.Enter && GameWindow.IsAltDown;

    static bool IsTouched(int pad)
    {
        foreach (var button in s_Pad)
            if (Raylib.IsGamepadButtonPressed(pad, button)) return true;
        return false;
    }

    /// <summary>Only changes are told, so that a key held by a script stays down.</summary>
    static void Tell(InputDevices devices, EKey key, bool pressed, bool released)
    {
        if (pressed) devices.Tell(key, true);
        if (released) devices.Tell(key, false);
    }

    Vector2 Stick(GamepadAxis x, GamepadAxis y)
    {
        var stick = new Vector2(Raylib.GetGamepadAxisMovement(m_Pad, x), -Raylib.GetGamepadAxisMovement(m_Pad, y));
        float length = stick.Length();
        return length < c_Dead ? Vector2.Zero : stick / length * MathF.Min(1, (length - c_Dead) / (1 - c_Dead));
    }

    static IEnumerable<(KeyboardKey, EKey)> Map()
    {
        for (int i = 0; i < 26; i++) yield return (KeyboardKey.A + i, EKey.A + i);
        for (int i = 0; i < 10; i++)
        {
            yield return (KeyboardKey.Zero + i, EKey.Alpha0 + i);
            yield return (KeyboardKey.Kp0 + i, EKey.Keypad0 + i);
        }
        for (int i = 0; i < 12; i++) yield return (KeyboardKey.F1 + i, EKey.F1 + i);
        (KeyboardKey, EKey)[] others =
        [
            (KeyboardKey.Backspace, EKey.Backspace), (KeyboardKey.Tab, EKey.Tab), (KeyboardKey.Enter, EKey.Return), (KeyboardKey.Pause, EKey.Pause),
            (KeyboardKey.Escape, EKey.Escape), (KeyboardKey.Space, EKey.Space), (KeyboardKey.Apostrophe, EKey.Quote), (KeyboardKey.Comma, EKey.Comma),
            (KeyboardKey.Minus, EKey.Minus), (KeyboardKey.Period, EKey.Period), (KeyboardKey.Slash, EKey.Slash), (KeyboardKey.Semicolon, EKey.Semicolon),
            (KeyboardKey.Equal, EKey.Equals), (KeyboardKey.LeftBracket, EKey.LeftBracket), (KeyboardKey.Backslash, EKey.Backslash),
            (KeyboardKey.RightBracket, EKey.RightBracket), (KeyboardKey.Grave, EKey.BackQuote), (KeyboardKey.Delete, EKey.Delete),
            (KeyboardKey.KpDecimal, EKey.KeypadPeriod), (KeyboardKey.KpDivide, EKey.KeypadDivide), (KeyboardKey.KpMultiply, EKey.KeypadMultiply),
            (KeyboardKey.KpSubtract, EKey.KeypadMinus), (KeyboardKey.KpAdd, EKey.KeypadPlus), (KeyboardKey.KpEnter, EKey.KeypadEnter), (KeyboardKey.KpEqual, EKey.KeypadEquals),
            (KeyboardKey.Up, EKey.UpArrow), (KeyboardKey.Down, EKey.DownArrow), (KeyboardKey.Right, EKey.RightArrow), (KeyboardKey.Left, EKey.LeftArrow),
            (KeyboardKey.Insert, EKey.Insert), (KeyboardKey.Home, EKey.Home), (KeyboardKey.End, EKey.End), (KeyboardKey.PageUp, EKey.PageUp), (KeyboardKey.PageDown, EKey.PageDown),
            (KeyboardKey.NumLock, EKey.Numlock), (KeyboardKey.CapsLock, EKey.CapsLock), (KeyboardKey.ScrollLock, EKey.ScrollLock),
            (KeyboardKey.RightShift, EKey.RightShift), (KeyboardKey.LeftShift, EKey.LeftShift), (KeyboardKey.RightControl, EKey.RightControl), (KeyboardKey.LeftControl, EKey.LeftControl),
            (KeyboardKey.RightAlt, EKey.RightAlt), (KeyboardKey.LeftAlt, EKey.LeftAlt), (KeyboardKey.RightSuper, EKey.RightCommand), (KeyboardKey.LeftSuper, EKey.LeftCommand),
            (KeyboardKey.PrintScreen, EKey.Print), (KeyboardKey.KeyboardMenu, EKey.Menu),
        ];
        foreach (var pair in others) yield return pair;
    }
}
