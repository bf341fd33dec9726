using System.Numerics;
using PawBrawl.App.Flow;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using EFiringGesture = PawBrawl.Services.Input.Uninput.EFiringGesture;

namespace PawBrawl.Modes.ActionWorld.Capture.Hud;

/// <summary>
/// Turns what the player does into gestures for the small games, whatever he plays with: a tap is a finger or mouse button
/// going down in here, space or the pad's lowest button; a swipe also a key to walk with, the pad's cross or a flick of its stick.
/// </summary>
public sealed class QTEInput : TQBehaviour
{
    /// <summary>Units that a finger slides for a swipe; how far the stick is pushed for one, and let go before the next.</summary>
    const float c_Swipe = 40, c_Flick = 0.6f, c_FlickOver = 0.3f;

    /// <summary>Cosine between what counts as straight and the way meant.</summary>
    const float c_Straight = 0.8f;

    static readonly (EKey Arrow, EKey Letter, EPadButton Button, Vector2 Way, EFiringGesture Gesture)[] s_Ways =
    [
        (EKey.LeftArrow, EKey.A, EPadButton.Left, -Vector2.UnitX, EFiringGesture.LeftMove), (EKey.RightArrow, EKey.D, EPadButton.Right, Vector2.UnitX, EFiringGesture.RightMove),
        (EKey.UpArrow, EKey.W, EPadButton.Up, Vector2.UnitY, EFiringGesture.UpMove), (EKey.DownArrow, EKey.S, EPadButton.Down, -Vector2.UnitY, EFiringGesture.DownMove),
    ];

    Area m_RectTransform = null!;
    bool m_StickIsOut, m_HasKeys;

    /// <summary>Where fingers went down that have not swiped yet.</summary>
    readonly Dictionary<int, Vector2> m_Began = [];

    public event Action<EFiringGesture>? OnAction;

    /// <summary>False while a pop-up lies over the game: it waits then, and keys and presses are meant for that.</summary>
    public static bool IsPlayed => GameAppState.ActiveSubFsm?.TopState is null or PlayState { IsTopStateInHierarchy: true };

    static InputDevices? Devices => World.Loop.TryGet<InputDevices>();

    /// <summary>Keys and the pad play now, instead of choosing buttons.</summary>
    public void Activate() => Object.SetActive(true);
    public void Disable() => Object.SetActive(false);

    public void FireAction(EFiringGesture gesture)
    {
        if (gesture != EFiringGesture.None) OnAction?.Invoke(gesture);
    }

    public bool IsKeyboardAction() => Devices is { } devices && (devices.WentDown(EKey.Space) || devices.WentDown(EKey.JoystickButton0));

    /// <summary>The left button only where it does not count as a finger.</summary>
    public bool IsMouseAction() => Devices is { } devices && (devices.WentDown(EKey.Mouse0) && !devices.MouseIsFinger || devices.WentDown(EKey.Mouse1) || devices.WentDown(EKey.Mouse2))
        && PointIsInsideInputRect(devices.Mouse);

    public EFiringGesture GetSwipeKeyboardInputDown()
    {
        if (Devices is not { } devices) return EFiringGesture.None;
        foreach (var (arrow, letter, button, _, gesture) in s_Ways)
            if (devices.WentDown(arrow) || devices.WentDown(letter) || devices.WentDown(EKey.JoystickButton0 + (int)button)) return gesture;
        float push = devices.PadStick.Length();
        bool isFlick = push > c_Flick && !m_StickIsOut;
        m_StickIsOut = push > (m_StickIsOut ? c_FlickOver : c_Flick);
        return isFlick ? WayOf(devices.PadStick) : EFiringGesture.None;
    }

    /// <param name="point">Pixels from the lower left corner.</param>
    public bool PointIsInsideInputRect(Vector2 point) => m_RectTransform.WorldRect().Contains(point);

    protected override void OnCreate()
    {
        base.OnCreate();
        m_RectTransform = Get<Area>()!;
    }

    protected override void OnEnabled() => TakeKeys(IsPlayed);
    protected override void OnDisabled() => TakeKeys(false);

    protected override void OnUpdate()
    {
        base.OnUpdate();
        TakeKeys(IsPlayed);
        if (!m_HasKeys) return;
        if (IsKeyboardAction() || IsMouseAction()) FireAction(EFiringGesture.SingleTap);
        FireAction(GetSwipeKeyboardInputDown());
        if (Devices is not { } devices) return;
        for (int i = 0; i < devices.Fingers.Count; i++) Follow(devices.Fingers[i]);
    }

    /// <summary>It taps when it goes down, and may swipe once before it is lifted.</summary>
    void Follow(Finger finger)
    {
        if (finger.Phase == ETouchPhase.Began && PointIsInsideInputRect(finger.Position))
        {
            m_Began[finger.Id] = finger.Position;
            FireAction(EFiringGesture.SingleTap);
        }
        else if (finger.Phase is ETouchPhase.Ended or ETouchPhase.Canceled) m_Began.Remove(finger.Id);
        else if (m_Began.TryGetValue(finger.Id, out var began) && finger.Position - began is var way && way.Length() > c_Swipe * m_RectTransform.Canvas!.ScaleFactor && WayOf(way) is var swipe and not EFiringGesture.None)
        {
            m_Began.Remove(finger.Id);
            FireAction(swipe);
        }
    }

    static EFiringGesture WayOf(Vector2 way)
    {
        foreach (var (_, _, _, straight, gesture) in s_Ways)
            if (Vector2.Dot(way.NormalizedSafe(), straight) > c_Straight) return gesture;
        return EFiringGesture.None;
    }

    void TakeKeys(bool takes)
    {
        if (takes == m_HasKeys) return;
        m_HasKeys = takes;
        if (UserInterface.Current is { } ui) ui.Focus.IsOff = takes;
    }
}
