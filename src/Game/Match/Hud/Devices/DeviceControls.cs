using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Control;
using PawBrawl.Match.Units;

namespace PawBrawl.Match.Hud.Devices;

/// <summary>
/// Steers the player's avatar with what lies on the desk: keys or the left stick to walk, space, E or a pad's button for a
/// blow at the best target, the mouse's button or the right stick for one where it points.
/// </summary>
[UpdateOrder(-20)]
public sealed class DeviceControls : TQBehaviour
{
    const float c_Aims = 0.5f;

    Vector2 m_Aim;
    bool m_Points, m_StickHasPlaced;

    /// <summary>Says how far a stick on the screen is pushed.</summary>
    public Func<Vector2>? ScreenStick { get; set; }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (World.Loop.TryGet<InputDevices>() is not { } devices || Visuals.Current.MainCamera is not { } camera) return;
        var stick = devices.LeftStick + (ScreenStick?.Invoke() ?? Vector2.Zero);
        PlayerControls.Move = GroundPointer.Turn(stick.LengthSquared() > 1 ? Vector2.Normalize(stick) : stick);
        if (devices.WentDown(EKey.Space) || devices.WentDown(EKey.E) || devices.WentDown(EKey.JoystickButton0)) PlayerControls.Attack();
        AimWithStick(GroundPointer.Turn(devices.RightStick));
        AimWithMouse(devices);
        PlayerControls.HoldsAttack = m_Points || devices.IsHeld(EKey.Space) || devices.IsHeld(EKey.E) || devices.IsHeld(EKey.JoystickButton0);
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        (PlayerControls.Move, PlayerControls.HoldsAttack) = (Vector2.Zero, false);
        // The stick may be let go while this is off. Its aim ends now, so that no blow comes of it later.
        if (m_Aim != Vector2.Zero && VoduzNetworker.IsMainPlayerSet && VoduzNetworker.MainPlayer.InNetworkPipeline) PlayerControls.ReleaseAim();
        m_Aim = Vector2.Zero;
    }

    /// <summary>The blow comes when the stick is let go.</summary>
    void AimWithStick(Vector2 aim)
    {
        // After placing something the stick must go back to the middle once before it aims blows again.
        m_StickHasPlaced = PlayerControls.IsPlacing || m_StickHasPlaced && aim != Vector2.Zero;
        if (m_StickHasPlaced && m_Aim != Vector2.Zero) PlayerControls.ReleaseAim();
        if (m_StickHasPlaced) m_Aim = Vector2.Zero;
        else if (aim.Length() > c_Aims) PlayerControls.Aim(m_Aim = Vector2.Normalize(aim));
        else if (m_Aim != Vector2.Zero)
        {
            PlayerControls.Attack();
            PlayerControls.ReleaseAim();
            m_Aim = Vector2.Zero;
        }
    }

    /// <summary>Blows go to the pointer as long as its button is held.</summary>
    void AimWithMouse(InputDevices devices)
    {
        bool begins = devices.WentDown(EKey.Mouse0) && UserInterface.Current?.Pointers.IsOverInterface() != true;
        if (begins || m_Points && devices.IsHeld(EKey.Mouse0))
        {
            if (VoduzNetworker.IsMainPlayerSet && GroundPointer.At(VoduzNetworker.MainPlayer, devices.Mouse) is { } place) PlayerControls.Aim((place - VoduzNetworker.MainPlayer.Object.Position).XZ().NormalizedSafe());
            if (begins) PlayerControls.Attack();
            m_Points = true;
        }
        else if (m_Points)
        {
            PlayerControls.ReleaseAim();
            m_Points = false;
        }
    }
}
