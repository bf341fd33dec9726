/*
 * Holds what concerns the device itself: its tilt, the field that asked for an on-screen keyboard,
 * the ways the screen may turn, and helpers for pictures. OpenKeyboard stores an ID that
 * UpdateKeyboard hands to OnKeyboardEnded and then clears, both on mobile only. UpdateAcceleration
 * moves the shared tilt a small step towards what the held keys ask for, so it takes many calls to
 * get there.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Services.Platform;

namespace PawBrawl.Services.Input;

public sealed partial class Uninput
{
    public enum EKeyboardType { Default, ASCIICapable, NumbersAndPunctuation, URL, NumberPad, PhonePad, NamePhonePad, EmailAddress }

    /// <summary>
    /// The share of the remaining way covered in one call: after about 20 calls half of it is left,
    /// as 0.965 to the power of 20 is 0.49.
    /// </summary>
    const float c_AccelerationEase = 0.035f;

    string m_KeyboardItemID = "";
    Vector3 m_Acceleration = new(0, -1, 0);

    /// <summary>The on-screen keyboard of a phone was closed: the field that had opened it, and its text.</summary>
    public static event Action<string, string>? OnKeyboardEnded;

    /// <summary>Which way is down for the device, length 1 when it rests. In development the arrow keys tilt it.</summary>
    public static Vector3 Acceleration { get => Instance.m_Acceleration; set => Instance.m_Acceleration = value; }

    /// <summary>What <see cref="StartScreenshot"/> fits to the screen, and whose picture it shows.</summary>
    public SceneObject? ExchangePlane { get; set; }
    public Camera? CameraToCapture { get; set; }

    public static bool IsFourthGenAppleDevice => false;
    public bool IsKeyboardOpened => false;

    /// <summary>Machines with keys of their own need none on the screen.</summary>
    public void OpenKeyboard(string itemID, string initText, EKeyboardType kbType)
    {
        if (Device.IsMobile) m_KeyboardItemID = itemID;
    }

    /// <summary>
    /// Sets all four at once: a false argument also takes back what an earlier call allowed.
    /// </summary>
    public static void ActivateScreenAutoRotate(bool bLeft, bool bRight, bool bUp, bool bDown)
    {
        Allow(EScreenOrientation.LandscapeLeft, bLeft);
        Allow(EScreenOrientation.LandscapeRight, bRight);
        Allow(EScreenOrientation.Portrait, bUp);
        Allow(EScreenOrientation.PortraitUpsideDown, bDown);

        static void Allow(EScreenOrientation orientation, bool allowed)
        {
            if (allowed) Device.Rotations.Add(orientation);
            else Device.Rotations.Remove(orientation);
        }
    }

    public void StartScreenshot()
    {
        if (ExchangePlane == null) return;
        var scale = ExchangePlane.LocalScale;
        // Width follows from Z and the screen's shape, the other two stay: with Z = 9 on 1920 x
        // 1080, X becomes 16.
        ExchangePlane.LocalScale = scale with { X = scale.Z * Visuals.Current.ScreenSize.X / Visuals.Current.ScreenSize.Y };
    }

    /// <summary>The largest picture, in pixels, that each graphics chip of older phones takes. Others are not listed.</summary>
    public static Dictionary<string, int> ComputeMaxTextureSizeByGPU()
    {
        var sizes = new Dictionary<string, int>();
        Add(1024, "PowerVR MBX Lite", "PowerVR MBX Lite 3D");
        Add(2048, "PowerVR SGX 535", "PowerVR SGX 543 MP2", "PowerVR SGX 543 MP3", "PowerVR SGX 530", "PowerVR SGX 531", "PowerVR SGX 540", "PowerVR SGX 543",
            "PowerVR SGX 544", "Tegra 2", "Tegra 3", "Tegra 2/3", "Videocore IV");
        Add(4096, "PowerVR SGX 543 MP4", "PowerVR SGX 554 MP4", "Mali 200", "Mali 300", "Mali 400 MP", "Mali T604", "Adreno 200", "Adreno 203", "Adreno 205",
            "Adreno 220", "Adreno 225", "Adreno 305", "Adreno 320", "Adreno 330", "Android PixelFlinger");
        Add(8192, "GC 400", "GC 600", "GC 800", "GC 1000", "GC 2000", "Immersion.16");
        return sizes;

        void Add(int size, params ReadOnlySpan<string> chips)
        {
            // Dictionary.Add throws on a key it already has, so a chip may stand in one list only.
            foreach (string chip in chips) sizes.Add(chip, size);
        }
    }

    void UpdateKeyboard()
    {
        if (!Device.IsMobile) return;
        OnKeyboardEnded?.Invoke(m_KeyboardItemID, "");
        m_KeyboardItemID = "";
    }

    void UpdateAcceleration()
    {
        if (!World.Options.Development || Devices is not { } devices) return;
        // Opposite keys cancel out. With none held the target is (0, -1, 0), the resting value;
        // the up arrow makes it (0, 0, 0), the down arrow (0, -2, 0).
        var target = new Vector3(Way(EKey.RightArrow, EKey.LeftArrow), Way(EKey.UpArrow, EKey.DownArrow) - 1, Way(EKey.PageUp, EKey.PageDown));
        // The keys scale the whole target, its resting part too. Both shifts give four times, and
        // a shift with a control leaves it as it was.
        foreach (var shift in (ReadOnlySpan<EKey>)[EKey.LeftShift, EKey.RightShift]) if (devices.IsHeld(shift)) target *= 2;
        foreach (var control in (ReadOnlySpan<EKey>)[EKey.LeftControl, EKey.RightControl]) if (devices.IsHeld(control)) target /= 2;
        // With the up arrow held, Y goes from -1 to -0.965 in the first call, and by smaller steps
        // after that.
        m_Acceleration += (target - m_Acceleration) * c_AccelerationEase;

        float Way(EKey up, EKey down) => (devices.IsHeld(up) ? 1 : 0) - (devices.IsHeld(down) ? 1 : 0);
    }
}
