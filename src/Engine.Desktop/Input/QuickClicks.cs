using System.Runtime.InteropServices;
using Raylib_cs;

namespace PawBrawl.Engine.Desktop.Input;

/// <summary>
/// Finds clicks that begin and end between two frames. The window only tells how a button stands, so a line of our own to the
/// display listens for presses. Where there is no X11, none are found.
/// </summary>
sealed unsafe partial class QuickClicks
{
    const string c_Display = "libX11.so.6", c_Devices = "libXi.so.6";
    const int c_AllPointers = 1, c_RawPress = 15, c_EventSize = 192;

    /// <summary>In the order of the display, which counts from 1.</summary>
    static readonly MouseButton[] s_Buttons = [MouseButton.Left, MouseButton.Middle, MouseButton.Right];

    readonly nint m_Display;
    readonly bool[] m_Heard = new bool[s_Buttons.Length], m_Missed = new bool[s_Buttons.Length];

    public QuickClicks()
    {
        if (!OperatingSystem.IsLinux()) return;
        try { m_Display = Listen(); }
        catch (Exception e) when (e is DllNotFoundException or EntryPointNotFoundException) { }
    }

    /// <summary>Once in each frame, after the window has read its events.</summary>
    public void Find(Action<MouseButton> clicked)
    {
        if (m_Display == 0) return;
        Read();
        for (int i = 0; i < s_Buttons.Length; i++)
        {
            var button = s_Buttons[i];
            bool isSeen = Raylib.IsMouseButtonDown(button) || Raylib.IsMouseButtonReleased(button);
            // The window may hear of a press a moment later than this line, so it has another frame.
            if (m_Missed[i] && !isSeen) clicked(button);
            m_Missed[i] = m_Heard[i] && !isSeen && Raylib.IsCursorOnScreen();
            m_Heard[i] = false;
        }
    }

    static nint Listen()
    {
        nint display = OpenDisplay(null);
        int major = 2, minor = 2;
        if (display == 0 || !HasExtension(display, "XInputExtension", out _, out _, out _) || AgreeOnVersion(display, ref major, ref minor) != 0) return 0;
        byte* events = stackalloc byte[] { 0, 1 << (c_RawPress - 8) };
        var wanted = new EventMask { Device = c_AllPointers, Length = 2, Events = events };
        SelectEvents(display, RootWindow(display), &wanted, 1);
        Flush(display);
        return display;
    }

    void Read()
    {
        byte* bytes = stackalloc byte[c_EventSize];
        var heard = (Event*)bytes;
        while (Pending(m_Display) > 0)
        {
            NextEvent(m_Display, bytes);
            if (!GetData(m_Display, bytes)) continue;
            if (heard->Kind == c_RawPress && heard->Press->Button is > 0 and var button && button <= s_Buttons.Length) m_Heard[button - 1] = true;
            FreeData(m_Display, bytes);
        }
    }

    [StructLayout(LayoutKind.Sequential)]
    struct EventMask
    {
        public int Device, Length;
        public byte* Events;
    }

    [StructLayout(LayoutKind.Explicit)]
    struct Event
    {
        [FieldOffset(36)] public int Kind;
        [FieldOffset(48)] public RawPress* Press;
    }

    [StructLayout(LayoutKind.Explicit)]
    struct RawPress
    {
        [FieldOffset(56)] public int Button;
    }

    [LibraryImport(c_Display, EntryPoint = "XOpenDisplay", StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint OpenDisplay(string? name);

    [LibraryImport(c_Display, EntryPoint = "XQueryExtension", StringMarshalling = StringMarshalling.Utf8)]
    [return: MarshalAs(UnmanagedType.Bool)]
    private static partial bool HasExtension(nint display, string name, out int code, out int firstEvent, out int firstError);

    [LibraryImport(c_Display, EntryPoint = "XDefaultRootWindow")] private static partial nint RootWindow(nint display);
    [LibraryImport(c_Display, EntryPoint = "XFlush")] private static partial int Flush(nint display);
    [LibraryImport(c_Display, EntryPoint = "XPending")] private static partial int Pending(nint display);
    [LibraryImport(c_Display, EntryPoint = "XNextEvent")] private static partial int NextEvent(nint display, byte* into);
    [LibraryImport(c_Display, EntryPoint = "XGetEventData")] [return: MarshalAs(UnmanagedType.Bool)] private static partial bool GetData(nint display, byte* of);
    [LibraryImport(c_Display, EntryPoint = "XFreeEventData")] private static partial void FreeData(nint display, byte* of);
    [LibraryImport(c_Devices, EntryPoint = "XIQueryVersion")] private static partial int AgreeOnVersion(nint display, ref int major, ref int minor);
    [LibraryImport(c_Devices, EntryPoint = "XISelectEvents")] private static partial int SelectEvents(nint display, nint window, EventMask* masks, int count);
}
