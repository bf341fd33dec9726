using System.Runtime.InteropServices;
using PawBrawl.Engine.Input;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Input;

/// <summary>What stands on the keys of the player's own keyboard. The game counts keys by their place: its Q is a French player's A.</summary>
static unsafe partial class KeyboardLayout
{
    const uint c_PlaceToKey = 1, c_CoreKeyboard = 0x100;

    /// <summary>X counts the same places from here on.</summary>
    const int c_FirstOfX = 8;

    /// <summary>Rows of an English keyboard, with the number that keyboards give to the place of their first key.</summary>
    static readonly (string Keys, int First)[] s_Rows = [("QWERTYUIOP", 0x10), ("ASDFGHJKL", 0x1E), ("ZXCVBNM", 0x2C)];

    /// <summary>What X said of each place in that frame. Each question costs it a connection of its own, and a screen asks for several letters at once.</summary>
    static readonly Dictionary<int, int> s_OfX = [];
    static int s_AskedIn;

    /// <param name="key">One of A to Z.</param>
    /// <returns>None for others, and where that key has no Latin letter: such keyboards bear the English ones too.</returns>
    public static string? LetterOn(EKey key)
    {
        char letter = (char)('A' + (key - EKey.A));
        var (keys, first) = s_Rows.FirstOrDefault(row => row.Keys.Contains(letter));
        if (keys == null) return null;
        int place = first + keys.IndexOf(letter);
        int code = OperatingSystem.IsWindows() ? (int)MapVirtualKey((uint)place, c_PlaceToKey) : OperatingSystem.IsMacOS() ? OfMac(letter) : OfX(place);
        return char.ToUpperInvariant((char)code) is >= 'A' and <= 'Z' and var found ? found.ToString() : null;
    }

    static int OfMac(char letter) => GetKeyName((int)KeyboardKey.A + letter - 'A', 0) is var name && name != null ? *name : 0;

    static int OfX(int place)
    {
        if (s_AskedIn != World.Clock.Frame) AskX();
        return s_OfX.GetValueOrDefault(place);
    }

    static void AskX()
    {
        s_AskedIn = World.Clock.Frame;
        s_OfX.Clear();
        nint display = OpenDisplay(0);
        if (display == 0) return;
        byte* state = stackalloc byte[64]; // begins with the layout in use, when there are several
        if (GetState(display, c_CoreKeyboard, state) == 0)
            foreach (var (keys, first) in s_Rows)
                for (int place = first; place < first + keys.Length; place++)
                    if (KeycodeToKeysym(display, (byte)(place + c_FirstOfX), state[0], 0) is <= byte.MaxValue and var found) s_OfX[place] = (int)found;
        _ = CloseDisplay(display);
    }

    [LibraryImport("user32", EntryPoint = "MapVirtualKeyW")] private static partial uint MapVirtualKey(uint code, uint kind);

    /// <summary>Of the window library inside Raylib's; only the one for macOS lets others call it.</summary>
    [LibraryImport("raylib", EntryPoint = "glfwGetKeyName")] private static partial byte* GetKeyName(int key, int place);

    [LibraryImport("libX11.so.6", EntryPoint = "XOpenDisplay")] private static partial nint OpenDisplay(nint name);
    [LibraryImport("libX11.so.6", EntryPoint = "XCloseDisplay")] private static partial int CloseDisplay(nint display);
    [LibraryImport("libX11.so.6", EntryPoint = "XkbGetState")] private static partial int GetState(nint display, uint device, byte* state);
    [LibraryImport("libX11.so.6", EntryPoint = "XkbKeycodeToKeysym")] private static partial nuint KeycodeToKeysym(nint display, byte key, int layout, int level);
}
