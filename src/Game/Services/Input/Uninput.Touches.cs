using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;

namespace PawBrawl.Services.Input;

public sealed partial class Uninput
{
    /// <summary>What a touch does in this frame. The game ignores a touch that was made invalid until it is lifted.</summary>
    public enum EPhase { Began, Stationary, Moved, Leave, Invalid, InvalidLeave, None }

    /// <summary>Places are pixels from the lower left corner; relative ones go from 0 to 1 across the screen.</summary>
    public struct STouch
    {
        public EPhase Phase;
        /// <summary>It has left the place where it began.</summary>
        public bool Moved;
        public Vector2 Position, RelativePosition, BeganPosition, RelativeBeganPosition;
        public float DeltaTime;
        public Vector2 DeltaPosition, RelativeDeltaPosition;
        /// <summary>The finger, or the mouse button; -1 for none.</summary>
        public int FingerID;
        public int TapCount;

        public readonly bool IsInvalid => Phase is EPhase.Invalid or EPhase.InvalidLeave;
    }

    const int c_MaxMouseButton = 3, c_MaxTouchCount = 20;
    const float c_FingerToleranceBase = 10, c_DesktopTolerance = 5;

    static readonly STouch m_EmpyTouch = new() { Phase = EPhase.None, FingerID = -1 };

    STouch[] m_Touches = new STouch[c_MaxTouchCount], m_PreviousTouches = new STouch[c_MaxTouchCount];
    readonly STouch[] m_FinalTouches = new STouch[c_MaxTouchCount];
    int m_TouchCount, m_LastTouchCount;
    Vector2 m_MousePosition, m_ScreenSize = Vector2.One;
    float m_ContinuousFingerTolerance = 1, m_BeganFingerTolerance = 1;

    /// <summary>From the old count to the new one.</summary>
    public static event Action<int, int>? OnTouchCountChanged;

    /// <summary>The touches of this frame. Only for the frame: the next one writes over them.</summary>
    public static ReadOnlySpan<STouch> Touches => Instance.m_FinalTouches.AsSpan(0, Instance.m_TouchCount);

    public static int TouchCount => Instance.m_TouchCount;

    /// <summary>The count before the latest change.</summary>
    public static int LastTouchCount => Instance.m_LastTouchCount;

    /// <summary>Pixels in a frame from which a touch that has moved moves on.</summary>
    public static float ContinuousFingerTolerance { get => Instance.m_ContinuousFingerTolerance; set => Instance.m_ContinuousFingerTolerance = value; }

    /// <summary>Pixels from its start at which a touch begins to move.</summary>
    public static float BeganFingerTolerance { get => Instance.m_BeganFingerTolerance; set => Instance.m_BeganFingerTolerance = value; }

    /// <summary>Touches that begin on the interface are kept from the game.</summary>
    public bool DetectMouseOverUI { get; set; } = true;

    public static bool AreTouchesValid
    {
        get
        {
            foreach (ref readonly var touch in Touches)
                if (touch.IsInvalid) return false;
            return true;
        }
    }

    /// <summary>Keeps a touch of <see cref="Touches"/> from the game until it is lifted.</summary>
    public static void InvalidateTouch(int i)
    {
        if (i < 0 || i >= TouchCount || Touches[i].IsInvalid) return;
        Instance.SetPhase(i, Touches[i].Phase == EPhase.Leave ? EPhase.InvalidLeave : EPhase.Invalid);
    }

    public static void CancelTouchInvalidation(int i)
    {
        if (i < 0 || i >= TouchCount || !Touches[i].IsInvalid) return;
        Instance.SetPhase(i, Touches[i].Phase == EPhase.Invalid ? EPhase.Stationary : EPhase.Leave);
    }

    void StartTouch()
    {
        Array.Fill(m_Touches, m_EmpyTouch);
        Array.Fill(m_PreviousTouches, m_EmpyTouch);
        Array.Fill(m_FinalTouches, m_EmpyTouch);
        m_ContinuousFingerTolerance = m_BeganFingerTolerance = IsMobilePlatform ? m_ScreenDpi / c_ScreenDpiLowReference * c_FingerToleranceBase : c_DesktopTolerance;
    }

    void UpdateTouch()
    {
        m_PreviousRoll = m_Roll;
        m_Roll = Devices?.Wheel ?? 0;
        (m_Touches, m_PreviousTouches) = (m_PreviousTouches, m_Touches);
        Array.Fill(m_Touches, m_EmpyTouch);
        if (Devices is { } devices)
        {
            m_ScreenSize = Visuals.Current.ScreenSize;
            if (IsMobilePlatform)
            {
                FillMobileTouches(devices);
                EnsureMobileTouches();
            }
            else FillPCTouches(devices);
        }
        ComputeFinalTouches();
        if (DetectMouseOverUI) InvalidateTouchOverUI();
    }

    void FillMobileTouches(InputDevices devices)
    {
        foreach (var finger in devices.Fingers)
        {
            int slot = finger.Id;
            ref readonly var before = ref m_PreviousTouches[slot];
            var touch = m_EmpyTouch with { FingerID = slot, DeltaTime = finger.DeltaTime, TapCount = finger.TapCount, BeganPosition = before.BeganPosition, RelativeBeganPosition = before.RelativeBeganPosition };
            Place(ref touch, finger.Position, finger.Delta);
            switch (finger.Phase)
            {
                case ETouchPhase.Began: Begin(ref touch); break;
                case ETouchPhase.Moved: ComputeTouchMove(ref touch, before.Moved, invalid: false); break;
                case ETouchPhase.Stationary: touch.Phase = EPhase.Stationary; break;
                default: (touch.Phase, touch.Moved) = (EPhase.Leave, before.Moved); break;
            }
            if (before.Phase == EPhase.Invalid) touch.Phase = touch.Phase == EPhase.Leave ? EPhase.InvalidLeave : EPhase.Invalid;
            m_Touches[slot] = touch;
        }
    }

    /// <summary>A finger that appeared without beginning begins now; one that vanished without an end gets one.</summary>
    void EnsureMobileTouches()
    {
        for (int slot = 0; slot < c_MaxTouchCount; slot++)
        {
            ref var touch = ref m_Touches[slot];
            ref readonly var before = ref m_PreviousTouches[slot];
            if (before.FingerID < 0 && touch.FingerID >= 0) touch.Phase = EPhase.Began;
            else if (before.FingerID >= 0 && touch.FingerID < 0 && before.Phase != EPhase.Leave && !before.IsInvalid) touch = before with { Phase = EPhase.Leave };
        }
    }

    void FillPCTouches(InputDevices devices)
    {
        m_MousePosition = devices.Mouse;
        for (int button = 0; button < c_MaxMouseButton; button++)
        {
            var key = EKey.Mouse0 + button;
            ref var touch = ref m_Touches[button];
            ref readonly var before = ref m_PreviousTouches[button];
            if (devices.WentDown(key))
            {
                touch.FingerID = button;
                Place(ref touch, m_MousePosition, Vector2.Zero);
                Begin(ref touch);
                continue;
            }
            bool isHeld = devices.IsHeld(key);
            // A click that began and ended within one frame ends in the next, so that both can be seen.
            bool released = devices.WentUp(key) || !isHeld && before.Phase is not (EPhase.None or EPhase.Leave or EPhase.InvalidLeave);
            if (!released && !isHeld) continue;
            touch = before with { FingerID = button, DeltaTime = World.Clock.RealDelta };
            Place(ref touch, m_MousePosition, m_MousePosition - before.Position);
            if (before.Phase == EPhase.Invalid)
            {
                ComputeTouchMove(ref touch, before.Moved, invalid: true);
                touch.Phase = released ? EPhase.InvalidLeave : EPhase.Invalid;
            }
            else if (released) touch.Phase = EPhase.Leave;
            else ComputeTouchMove(ref touch, before.Moved, invalid: false);
        }
    }

    void ComputeTouchMove(ref STouch touch, bool movedBefore, bool invalid)
    {
        var (way, tolerance) = movedBefore ? (touch.DeltaPosition, m_ContinuousFingerTolerance) : (touch.Position - touch.BeganPosition, m_BeganFingerTolerance);
        bool moves = MathF.Abs(way.X) >= tolerance || MathF.Abs(way.Y) >= tolerance;
        if (!invalid) touch.Phase = moves ? EPhase.Moved : EPhase.Stationary;
        touch.Moved = movedBefore || moves;
    }

    void ComputeFinalTouches()
    {
        int before = m_TouchCount;
        m_TouchCount = 0;
        foreach (ref readonly var touch in m_Touches.AsSpan())
            if (touch.Phase != EPhase.None) m_FinalTouches[m_TouchCount++] = touch;
        if (m_TouchCount != before)
        {
            m_LastTouchCount = before;
            OnTouchCountChanged?.Invoke(before, m_TouchCount);
        }
        if (World.Options.Cheats) SimulateTouchCount();
    }

    /// <summary>For the sequence that opens the cheats, the digits 2 to 9 stand for so many fingers.</summary>
    static void SimulateTouchCount()
    {
        for (int digit = 2; digit <= 9; digit++)
        {
            if (Devices is not { } devices || !devices.WentDown(EKey.Alpha0 + digit)) continue;
            OnTouchCountChanged?.Invoke(digit - 1, digit);
            return;
        }
    }

    void InvalidateTouchOverUI()
    {
        if (m_TouchCount == 0 || !IsSet(UIWrapper.CurrentEventSystemIsNull, "UIWrapper.CurrentEventSystemIsNull shouldn't be null") || UIWrapper.CurrentEventSystemIsNull!()) return;
        bool byFinger = IsMobilePlatform;
        if (byFinger ? !IsSet(UIWrapper.IsPointerOverGameObjectWithParam, "IsPointerOverGameObjectWithParam shouldn't be null")
            : !IsSet(UIWrapper.IsPointerOverGameObject, "IsPointerOverGameObject shouldn't be null")) return;
        for (int i = 0; i < m_TouchCount; i++)
        {
            if (m_FinalTouches[i].Phase != EPhase.Began) continue;
            if (byFinger ? UIWrapper.IsPointerOverGameObjectWithParam!(m_FinalTouches[i].FingerID) : UIWrapper.IsPointerOverGameObject!())
            {
                InvalidateTouch(i);
                return;
            }
        }
    }

    /// <summary>A touch stands twice: in the list of this frame, and in the slot of its finger for the next.</summary>
    void SetPhase(int i, EPhase phase)
    {
        m_FinalTouches[i].Phase = phase;
        m_Touches[m_FinalTouches[i].FingerID].Phase = phase;
    }

    void Place(ref STouch touch, Vector2 position, Vector2 delta) =>
        (touch.Position, touch.RelativePosition, touch.DeltaPosition, touch.RelativeDeltaPosition) = (position, position / m_ScreenSize, delta, delta / m_ScreenSize);

    static void Begin(ref STouch touch) => (touch.Phase, touch.BeganPosition, touch.RelativeBeganPosition) = (EPhase.Began, touch.Position, touch.RelativePosition);

    static bool IsSet(object? hook, string fault)
    {
        if (hook == null) TQLog.Error(fault);
        return hook != null;
    }
}
