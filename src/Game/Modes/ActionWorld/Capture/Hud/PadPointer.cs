using System.Numerics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;

namespace PawBrawl.Modes.ActionWorld.Capture.Hud;

/// <summary>
/// A finger that a pad moves over its parent: the stick slides it, slower over what can be pressed, the lowest button presses.
/// It is seen from the first push on.
/// </summary>
public sealed class PadPointer : TQBehaviour
{
    const int c_Finger = InputDevices.c_MostFingers - 1;

    /// <summary>Units a second, and the part of it over a control.</summary>
    const float c_Speed = 760, c_OverControls = 0.45f;

    CanvasGroup m_Look = null!;

    protected override void OnCreate()
    {
        base.OnCreate();
        m_Look = Object.GetOrAdd<CanvasGroup>();
        (m_Look.Alpha, m_Look.BlocksRays) = (0, false);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!QTEInput.IsPlayed || World.Loop.TryGet<InputDevices>() is not { } devices) return;
        if (devices.PadStick != Vector2.Zero)
        {
            m_Look.Alpha = 1;
            Move(devices.PadStick);
        }
        if (m_Look.Alpha > 0) devices.TellFinger(c_Finger, Object.Position.XY(), devices.IsHeld(EKey.JoystickButton0));
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        World.Loop.TryGet<InputDevices>()?.TellFinger(c_Finger, default, isDown: false);
    }

    void Move(Vector2 stick)
    {
        var below = UserInterface.Current!.Pointers.AllAt(Object.Position.XY());
        float speed = c_Speed * (below.Count > 0 && below[0].GetAbove<Button>() != null ? c_OverControls : 1);
        var area = Get<Area>()!;
        var reach = area.Parent!.Rect.Size / 2;
        area.AnchoredPosition = Vector2.Clamp(area.AnchoredPosition + stick * speed * World.Clock.RealDelta, -reach, reach);
    }
}
