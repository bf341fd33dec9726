/*
 * Merges the pads into one set of buttons, sticks and motion values and answers static questions
 * about them. Update goes through both hands, and UpdateButton, UpdateStick and UpdateSixAxis
 * store the results in arrays indexed by hand and player. The static methods read those arrays
 * through s_Instance, so such answers are as fresh as the last Update; the EKey versions ask
 * InputDevices directly. On mobile no pads are added, Update returns early and the arrays keep
 * their starting values.
 */
using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Services.Input.SixAxis;
using PawBrawl.Services.Platform;
using PawBrawl.Services.Screens;

namespace PawBrawl.Services.Input;

/// <summary>
/// All pads and the keyboard as one, read once a frame. Screens lock it while they move; whoever asks then, or while the
/// screen fades or loads, hears that nothing is pressed.
/// </summary>
public sealed class GamepadController : TQObject
{
    const float c_Gravity = 9.80665f;
    /// <summary>
    /// Update fills index 0 only, and the arrays have no other, so a playerIdx of 1 throws when it
    /// reaches them.
    /// </summary>
    const int c_PlayerCount = 1;

    static GamepadController? s_Instance;
    static int s_LockLevel;
    static bool s_HasSixAxis;

    readonly List<GamepadComponent> m_Gamepads = [];
    readonly EButtonState[,,] m_ButtonsStates = new EButtonState[(int)EGamepadButton.Count, (int)EHandleType.Count, c_PlayerCount];
    readonly Vector2[,] m_Sticks = new Vector2[(int)EHandleType.Count, c_PlayerCount];
    /// <summary>
    /// Squared lengths, capped at 1; Crosses compares this frame with the one before without taking
    /// roots.
    /// </summary>
    readonly float[,] m_SqrMagnitude = new float[(int)EHandleType.Count, c_PlayerCount];
    readonly float[,] m_PreviousSqrMagnitude = new float[(int)EHandleType.Count, c_PlayerCount];
    readonly SixAxisDataPoint[,] m_SixAxis = new SixAxisDataPoint[(int)EHandleType.Count, c_PlayerCount];

    public static event Action? OnInputLocked;
    public static event Action? OnInputUnlocked;

    public static bool Locked => s_LockLevel > 0;

    static bool IsSilent => s_Instance == null || Locked || BlackFader.IsFading || LoadingScreen.IsShowing;

    /// <summary>Locks nest: as many unlocks open it again.</summary>
    public static void Lock()
    {
        // Only the step from 0 to 1 raises the event, and Locked is already true for its
        // listeners.
        if (s_LockLevel++ == 0) OnInputLocked?.Invoke();
    }

    public static void Unlock()
    {
        if (s_LockLevel < 1)
        {
            TQLog.Error("GamepadController.Unlock() failed, wasn't locked");
            return;
        }
        if (--s_LockLevel == 0) OnInputUnlocked?.Invoke();
    }

    /// <summary>Held, or pressed in this frame.</summary>
    public static bool GetButton(EGamepadButton btn, EHandleType handle = EHandleType.Left, int playerIdx = 0) =>
        !IsSilent && s_Instance!.m_ButtonsStates[(int)btn, (int)handle, playerIdx] is EButtonState.OnPress or EButtonState.Pressed;

    public static bool GetButtonDown(EGamepadButton btn, EHandleType handle = EHandleType.Left, int playerIdx = 0) =>
        !IsSilent && s_Instance!.m_ButtonsStates[(int)btn, (int)handle, playerIdx] == EButtonState.OnPress;

    public static bool GetButtonUp(EGamepadButton btn, EHandleType handle = EHandleType.Left, int playerIdx = 0) =>
        !IsSilent && s_Instance!.m_ButtonsStates[(int)btn, (int)handle, playerIdx] == EButtonState.OnRelease;

    public static bool GetButtonDown(EKey key) => !IsSilent && World.Loop.TryGet<InputDevices>()?.WentDown(key) == true;
    public static bool GetButtonUp(EKey key) => !IsSilent && World.Loop.TryGet<InputDevices>()?.WentUp(key) == true;

    /// <summary>Also told while the screen fades or loads.</summary>
    public static EButtonState GetButtonState(EGamepadButton btn, EHandleType handle = EHandleType.Left, int playerIdx = 0) =>
        s_Instance == null || Locked ? EButtonState.Released : s_Instance.m_ButtonsStates[(int)btn, (int)handle, playerIdx];

    /// <summary>No longer than 1.</summary>
    public static Vector2 GetStick(EHandleType handle = EHandleType.Left, int playerIdx = 0) => s_Instance?.m_Sticks[(int)handle, playerIdx] ?? Vector2.Zero;

    /// <summary>The stick was pushed past a length in this frame.</summary>
    public static bool GetStickAsc(out Vector2 stick, EHandleType handle, int playerIdx, float magnitudeThreshold) =>
        Crosses(out stick, handle, playerIdx, magnitudeThreshold, outwards: true);

    /// <summary>The stick came back to a length in this frame.</summary>
    public static bool GetStickDesc(out Vector2 stick, EHandleType handle, int playerIdx, float magnitudeThreshold) =>
        Crosses(out stick, handle, playerIdx, magnitudeThreshold, outwards: false);

    public static SixAxisDataPoint GetSixAxisDataPoint(EHandleType handle = EHandleType.Left, int playerIdx = 0) => s_Instance?.m_SixAxis[(int)handle, playerIdx] ?? default;
    public static Vector3 GetSixAxisAcceleration(EHandleType handle = EHandleType.Left, int playerIdx = 0) => GetSixAxisDataPoint(handle, playerIdx).Acceleration;
    public static Vector3 GetSixAxisAngularVelocity(EHandleType handle = EHandleType.Left, int playerIdx = 0) => GetSixAxisDataPoint(handle, playerIdx).AngularVelocity;
    public static Quaternion GetSixAxisRotation(EHandleType handle = EHandleType.Left, int playerIdx = 0) => GetSixAxisDataPoint(handle, playerIdx).Rotation;

    /// <summary>
    /// Colours come from the first pad added, the generic one; without pads the fallbacks hold.
    /// </summary>
    public static Color GetMainColor(EHandleType handle = EHandleType.Left, int playerIdx = 0) => s_Instance?.m_Gamepads.FirstOrDefault()?.GetMainColor(handle, playerIdx) ?? Color.Black;
    public static Color GetSubColor(EHandleType handle = EHandleType.Left, int playerIdx = 0) => s_Instance?.m_Gamepads.FirstOrDefault()?.GetSubColor(handle, playerIdx) ?? Color.White;

    /// <summary>
    /// Swaps Y and Z: (1, 2, 3) becomes (1, 3, 2).
    /// </summary>
    public static void CorrectAcceleration(ref Vector3 accel) => accel = new(accel.X, accel.Z, accel.Y);

    /// <summary>How far a pad that feels its own movement went in this frame.</summary>
    /// <param name="velocity">Kept by the caller from frame to frame.</param>
    public static Vector3 GetPositionOffset(ref Vector3 velocity, EHandleType handle = EHandleType.Left, int playerIdx = 0, bool localSpace = false)
    {
        if (!s_HasSixAxis) return Vector3.Zero;
        var (acceleration, _, rotation, _) = GetSixAxisDataPoint(handle, playerIdx);
        // The direction of gravity as the pad feels it: world down, turned into the pad's own
        // axes.
        var gravity = Vector3.Transform(-Vector3.UnitY, Quaternion.Inverse(rotation));
        float time = World.Clock.RealDelta;
        // Acceleration counts in units of gravity and has Y and Z swapped, so gravity.Y is taken
        // from acceleration.Z. At rest and unrotated, (0, 0, -1) cancels gravity (0, -1, 0) and
        // velocity stays as it is. An extra 1 on X for 0.1 seconds adds about 0.98.
        velocity += time * c_Gravity * new Vector3(acceleration.X - gravity.X, acceleration.Z - gravity.Y, acceleration.Y - gravity.Z);
        // Velocity is kept in the pad's axes; only the returned offset is turned into the world.
        return localSpace ? velocity * time : Vector3.Transform(velocity * time, rotation);
    }

    public override void Initialize()
    {
        base.Initialize();
        s_Instance = this;
        if (Device.IsMobile) return;
        // The order matters: the first pad gives the colours and wins when two sticks are pushed
        // equally far.
        m_Gamepads.Add(AddTQComponent<GenericGamepad>());
        m_Gamepads.Add(AddTQComponent<KeyboardGamepad>());
    }

    public override void Shutdown()
    {
        base.Shutdown();
        if (s_Instance == this) s_Instance = null;
    }

    public override void Update()
    {
        base.Update();
        if (m_Gamepads.Count == 0) return;
        // Cleared each frame; UpdateSixAxis sets it again if a pad still feels movement.
        s_HasSixAxis = false;
        for (var handle = EHandleType.Left; handle < EHandleType.Count; handle++)
        {
            for (var button = EGamepadButton.Left; button < EGamepadButton.Count; button++) UpdateButton(button, handle);
            UpdateStick(handle);
            UpdateSixAxis(handle);
        }
    }

    void UpdateButton(EGamepadButton button, EHandleType handle)
    {
        // The highest state among the pads wins: if one lets go (OnRelease) while another holds
        // (Pressed), the button stays Pressed.
        var told = EButtonState.Released;
        foreach (var pad in m_Gamepads)
            if (pad.GetButton(button, handle, 0) is var state && state > told) told = state;
        ref var stored = ref m_ButtonsStates[(int)button, (int)handle, 0];
        bool wasDown = stored is EButtonState.OnPress or EButtonState.Pressed;
        // Combined with the stored state so that OnPress and OnRelease last one frame even if a
        // pad repeats them. Told Pressed throughout, Released becomes OnPress, then Pressed; told
        // Released after that, it becomes OnRelease, then Released.
        stored = told switch
        {
            EButtonState.Released => stored == EButtonState.Pressed ? EButtonState.OnRelease : EButtonState.Released,
            EButtonState.OnRelease => wasDown ? EButtonState.OnRelease : EButtonState.Released,
            EButtonState.OnPress => wasDown ? EButtonState.Pressed : EButtonState.OnPress,
            _ => stored == EButtonState.Released ? EButtonState.OnPress : EButtonState.Pressed,
        };
    }

    void UpdateStick(EHandleType handle)
    {
        var best = Vector2.Zero;
        float most = 0;
        foreach (var pad in m_Gamepads)
        {
            var stick = pad.GetStick(handle, 0);
            // Capped so that a pad reaching past 1, such as (1, 1), does not beat one at full
            // length; on a tie the earlier pad stays.
            float length = Math.Min(1, stick.LengthSquared());
            if (length > most) (best, most) = (stick, length);
        }
        // Must come before the new length is stored, or Crosses would see no change.
        m_PreviousSqrMagnitude[(int)handle, 0] = m_SqrMagnitude[(int)handle, 0];
        m_SqrMagnitude[(int)handle, 0] = most;
        m_Sticks[(int)handle, 0] = best.LengthSquared() > 1 ? Vector2.Normalize(best) : best;
    }

    void UpdateSixAxis(EHandleType handle)
    {
        // Takes the first pad that feels movement. Without one, m_SixAxis keeps its last values
        // and s_HasSixAxis stays false.
        if (m_Gamepads.Find(static p => p.HasSixAxis) is not { } pad) return;
        s_HasSixAxis = true;
        m_SixAxis[(int)handle, 0] = new(pad.GetSixAxisAcceleration(handle, 0), pad.GetSixAxisAngularVelocity(handle, 0), pad.GetSixAxisRotation(handle, 0), (float)World.Time);
    }

    static bool Crosses(out Vector2 stick, EHandleType handle, int playerIdx, float threshold, bool outwards)
    {
        stick = Vector2.Zero;
        if (s_Instance == null || Locked) return false;
        // Both lengths are compared squared and strictly. With threshold 0.5, lengths 0.2 then 0.6
        // give 0.04 and 0.36 against 0.25, an outward crossing; going from 0.6 to exactly 0.5
        // counts as coming back. A threshold of 1 or more is never crossed, as lengths are capped
        // at 1.
        bool was = s_Instance.m_PreviousSqrMagnitude[(int)handle, playerIdx] > threshold * threshold;
        bool isNow = s_Instance.m_SqrMagnitude[(int)handle, playerIdx] > threshold * threshold;
        if (was == isNow || isNow != outwards) return false;
        stick = GetStick(handle, playerIdx);
        return true;
    }
}
