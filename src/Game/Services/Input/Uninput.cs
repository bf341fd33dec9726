using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Services.Platform;

namespace PawBrawl.Services.Input;

/// <summary>
/// One view of all input for the game: fingers, or the mouse's buttons as if they were fingers, keys, and how the screen is
/// held. It reads the devices once in a frame, for whoever asks first.
/// </summary>
public sealed partial class Uninput : TQManager<Uninput>
{
    [Flags]
    public enum EFeatureType { None = 0, KeyboardInput = 1, Keyboard = 2, Motion = 4, Screen = 8, Touch = 16, Gesture = 64, All = 255 }

    public const string c_Tag = "Input";

    static List<EKey>? s_KeyCodes;

    readonly List<EKey> m_PressedKeys = [];
    readonly List<EKey> m_KeysDown = [];
    EFeatureType m_EnableFeatures = EFeatureType.All;
    int m_LastUpdateFrame = -1;
    float m_Roll, m_PreviousRoll;

    /// <summary>In frames with a touch, and when the wheel turns or stops.</summary>
    public static event Action? OnInputEvent;

    public static IReadOnlyList<EKey> PressedKeys => Instance.m_PressedKeys;
    public static IReadOnlyList<EKey> KeysDown => Instance.m_KeysDown;

    /// <summary>Pixels from the lower left corner.</summary>
    public static Vector2 MousePosition => Instance.m_MousePosition;

    /// <summary>How far the wheel turned in this frame.</summary>
    public static float Roll => Instance.m_Roll;

    /// <summary>Takes fingers from a touch screen also where there is a mouse.</summary>
    public static bool UseRemoteDevice { get; set; }

    public static bool IsMobilePlatform => UseRemoteDevice || Device.IsMobile;

    static InputDevices? Devices => World.Loop.TryGet<InputDevices>();

    public static void ActivateFeature(EFeatureType feature, bool b) =>
        Instance.m_EnableFeatures = b ? Instance.m_EnableFeatures | feature : Instance.m_EnableFeatures & ~feature;

    public bool IsEnabled(EFeatureType feature) => (m_EnableFeatures & feature) != 0;

    public override void Initialize()
    {
        base.Initialize();
        StartScreen();
        StartTouch();
    }

    /// <summary>Does its work once in a frame, however often it is called.</summary>
    public override void Update()
    {
        if (m_LastUpdateFrame == World.Clock.Frame) return;
        m_LastUpdateFrame = World.Clock.Frame;
        base.Update();
        if (IsEnabled(EFeatureType.KeyboardInput)) CheckInputKey();
        if (IsEnabled(EFeatureType.Keyboard)) UpdateKeyboard();
        if (IsEnabled(EFeatureType.Motion))
        {
            UpdateAcceleration();
            UpdateDeviceOrientation();
        }
        if (IsEnabled(EFeatureType.Screen))
        {
            UpdateScreenOrientation();
            UpdateScreenResolution();
        }
        if (IsEnabled(EFeatureType.Touch)) UpdateTouch();
        if (m_TouchCount > 0 || m_Roll != m_PreviousRoll) OnInputEvent?.Invoke();
        if (IsEnabled(EFeatureType.Gesture)) UpdateGesture();
    }

    void CheckInputKey()
    {
        m_PressedKeys.Clear();
        m_KeysDown.Clear();
        if (Devices is not { AnyKey: true } devices) return;
        foreach (var key in s_KeyCodes ??= [.. Enum.GetValues<EKey>()])
        {
            if (devices.IsHeld(key)) m_PressedKeys.Add(key);
            if (devices.WentDown(key)) m_KeysDown.Add(key);
        }
    }
}
