/*
 * Keeps the screen's density, size and orientation, and tells listeners when size or orientation
 * change. StartScreen reads the first values; the Update methods then compare the current state
 * with the stored one. The device's orientation is derived from the screen's: Held converts the
 * stored screen orientation, and both updaters, one for the game and one for menus, are fed with
 * it. They therefore see a turn only after UpdateScreenOrientation has stored it.
 */
using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Services.Platform;

namespace PawBrawl.Services.Input;

public sealed partial class Uninput
{
    const float c_ScreenDpiNormalReference = 160, c_ScreenDpiLowReference = 125, c_LowestDpi = 100;
    /// <summary>
    /// Masks with one bit for each orientation's number. The shift binds tighter than the bar, so
    /// the next line joins three single bits.
    /// </summary>
    const int c_NoUnknown = 1 << (int)EDeviceOrientation.Unknown;
    const int c_NoFlat = c_NoUnknown | 1 << (int)EDeviceOrientation.FaceUp | 1 << (int)EDeviceOrientation.FaceDown;

    /// <summary>How a device is taken to be held until it says otherwise.</summary>
    public const EDeviceOrientation s_DefaultDeviceOrientation = EDeviceOrientation.LandscapeLeft;

    /// <summary>
    /// The lambda looks the event up at each call. Passing the event itself would hand over only
    /// the handlers it had when this object was made.
    /// </summary>
    readonly DeviceOrientationUpdater m_OrientationUpdater = new(c_NoUnknown, s_DefaultDeviceOrientation, static (from, to) => OnDeviceOrientationChanged?.Invoke(from, to));
    readonly DeviceOrientationUpdater m_OrientationGUIUpdater = new(c_NoFlat, s_DefaultDeviceOrientation, static (from, to) => OnDeviceOrientationGUIChanged?.Invoke(from, to));
    EScreenOrientation m_ScreenOrientation = EScreenOrientation.LandscapeLeft;
    (int Width, int Height) m_ScreenResolution = (-1, -1);
    /// <summary>
    /// StartTouch works out its finger tolerances from this on mobile, so StartScreen must run
    /// before it, or they rest on this first value.
    /// </summary>
    float m_ScreenDpi = c_ScreenDpiLowReference;

    /// <summary>From the old orientation to the new one; so are the two below.</summary>
    public static event Action<EDeviceOrientation, EDeviceOrientation>? OnDeviceOrientationChanged;
    /// <summary>The same for menus, which do not care for a device that lies flat.</summary>
    public static event Action<EDeviceOrientation, EDeviceOrientation>? OnDeviceOrientationGUIChanged;
    public static event Action<EScreenOrientation, EScreenOrientation>? OnScreenOrientationChanged;

    /// <summary>Old width and height, new width and height, in pixels. Comes before <see cref="OnScreenResolutionChanged"/>.</summary>
    public static event Action<int, int, int, int>? OnScreenResolutionChangedDetailed;
    public static event Action? OnScreenResolutionChanged;

    public static EDeviceOrientation DeviceOrientation { get => Instance.m_OrientationUpdater.Orientation; set => Instance.m_OrientationUpdater.Orientation = value; }
    public static EDeviceOrientation DeviceOrientationGUI { get => Instance.m_OrientationGUIUpdater.Orientation; set => Instance.m_OrientationGUIUpdater.Orientation = value; }
    public static EScreenOrientation ScreenOri => Instance.m_ScreenOrientation;
    /// <summary>
    /// Both portrait ways, and whatever else the enum may hold, count as not landscape.
    /// </summary>
    public static bool IsLandscape => Instance.m_ScreenOrientation is EScreenOrientation.LandscapeLeft or EScreenOrientation.LandscapeRight;

    /// <summary>How much finer the screen is than one of 160 dots an inch.</summary>
    public static float DpiScale => Instance.m_ScreenDpi / c_ScreenDpiNormalReference;
    public static float ScreenDpi => Instance.m_ScreenDpi;

    public static void EnableDeviceOrientation(EDeviceOrientation orientation, bool enabled) => Instance.m_OrientationUpdater.EnableOrientation(orientation, enabled);
    public static void EnableDeviceOrientationGUI(EDeviceOrientation orientation, bool enabled) => Instance.m_OrientationGUIUpdater.EnableOrientation(orientation, enabled);
    public static bool IsDeviceOrientationEnabled(EDeviceOrientation orientation) => Instance.m_OrientationUpdater.IsOrientationEnabled(orientation);
    public static bool IsDeviceOrientationGUIEnabled(EDeviceOrientation orientation) => Instance.m_OrientationGUIUpdater.IsOrientationEnabled(orientation);

    /// <summary>Turns a direction of the upright device into one of the picture.</summary>
    public static Vector2 TransformWithOrientation(Vector2 vec) => ScreenOri switch
    {
        EScreenOrientation.PortraitUpsideDown => -vec,
        EScreenOrientation.LandscapeLeft => new(-vec.Y, vec.X),
        EScreenOrientation.LandscapeRight => new(vec.Y, -vec.X),
        _ => vec,
    };

    /// <summary>Tells of a turn that the device did not make.</summary>
    internal static void AnnounceOrientation(EDeviceOrientation from, EDeviceOrientation to)
    {
        // Each event asks its own updater, and only about the new orientation, so a turn can reach
        // the game and not the menus. The stored orientations do not change here.
        if (IsDeviceOrientationEnabled(to)) OnDeviceOrientationChanged?.Invoke(from, to);
        if (IsDeviceOrientationGUIEnabled(to)) OnDeviceOrientationGUIChanged?.Invoke(from, to);
    }

    void StartScreen()
    {
        // A density under 100, such as 0, is replaced by 160, which makes DpiScale 1. Exactly 100
        // is kept and gives 0.625.
        m_ScreenDpi = Device.ScreenDpi < c_LowestDpi ? c_ScreenDpiNormalReference : Device.ScreenDpi;
        // Must come before the two starts, because Held reads this field.
        m_ScreenOrientation = ReadScreenOrientation();
        m_OrientationUpdater.Start(Held);
        m_OrientationGUIUpdater.Start(Held);
    }

    /// <summary>
    /// The cast goes by number, so an orientation must have the same number in both enums to keep
    /// its meaning.
    /// </summary>
    EDeviceOrientation Held => (EDeviceOrientation)m_ScreenOrientation;

    void UpdateDeviceOrientation()
    {
        m_OrientationUpdater.Update(Held);
        m_OrientationGUIUpdater.Update(Held);
    }

    void UpdateScreenOrientation()
    {
        var before = m_ScreenOrientation;
        // Stored before the event, so a handler that reads ScreenOri gets the new value. A window
        // of 1080 x 1920 reads as Portrait, a square one as LandscapeLeft.
        m_ScreenOrientation = ReadScreenOrientation();
        if (m_ScreenOrientation != before) OnScreenOrientationChanged?.Invoke(before, m_ScreenOrientation);
    }

    void UpdateScreenResolution()
    {
        var size = Visuals.Current.ScreenSize;
        var (width, height) = m_ScreenResolution;
        // The stored size starts as -1 x -1, so the first call reports a change from that to the
        // real size. Parts of a pixel are cut off before comparing.
        if ((width, height) == ((int)size.X, (int)size.Y)) return;
        OnScreenResolutionChangedDetailed?.Invoke(width, height, (int)size.X, (int)size.Y);
        OnScreenResolutionChanged?.Invoke();
        // Stored only after both events: if a handler throws, the next call reports the same
        // change again.
        m_ScreenResolution = ((int)size.X, (int)size.Y);
    }

    /// <summary>A desktop's window is portrait when it is higher than wide.</summary>
    static EScreenOrientation ReadScreenOrientation() => Visuals.Current.ScreenSize is var size && size.Y > size.X ? EScreenOrientation.Portrait : EScreenOrientation.LandscapeLeft;
}
