using System.Numerics;
using PawBrawl.Engine.Graphics;
using PawBrawl.Engine.Input;
using PawBrawl.Engine.Interface;
using PawBrawl.Match.Networked;

namespace PawBrawl.Match.Control;

/// <summary>
/// Steers the player's avatar with what lies on the desk: keys or the left stick to walk, space, E or a pad's button for a
/// blow at the best target, a click or the right stick for one where it points. A <see cref="ScreenStick"/> does the same by touch.
/// </summary>
[UpdateOrder(-20)]
public sealed class DeviceControls : TQBehaviour
{
    const float c_Aims = 0.5f;

    Vector2 m_Aim;

    /// <summary>What is pushed on the screen.</summary>
    [NotSetting] public Vector2 ScreenStick { get; set; }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (World.Loop.TryGet<InputDevices>() is not { } devices || Visuals.Current.MainCamera is not { } camera) return;
        var stick = devices.LeftStick + ScreenStick;
        PlayerControls.Move = OnGround(stick.LengthSquared() > 1 ? Vector2.Normalize(stick) : stick, camera);
        if (devices.WentDown(EKey.Space) || devices.WentDown(EKey.E) || devices.WentDown(EKey.JoystickButton0)) PlayerControls.Attack();
        PlayerControls.HoldsAttack = devices.IsHeld(EKey.Space) || devices.IsHeld(EKey.E) || devices.IsHeld(EKey.JoystickButton0);
        AimWithStick(OnGround(devices.RightStick, camera));
        if (devices.WentDown(EKey.Mouse0) && UserInterface.Current?.Pointers.IsOverInterface() != true) StrikeAt(devices.Mouse, camera);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        (PlayerControls.Move, PlayerControls.HoldsAttack) = (Vector2.Zero, false);
    }

    /// <summary>The blow comes when the stick is let go.</summary>
    void AimWithStick(Vector2 aim)
    {
        if (aim.Length() > c_Aims) PlayerControls.Aim(m_Aim = Vector2.Normalize(aim));
        else if (m_Aim != Vector2.Zero)
        {
            PlayerControls.Attack();
            PlayerControls.ReleaseAim();
            m_Aim = Vector2.Zero;
        }
    }

    static void StrikeAt(Vector2 pixel, Camera camera)
    {
        if (!Networked.VoduzNetworker.IsMainPlayerSet) return;
        var (origin, direction) = camera.ScreenToRay(pixel);
        var feet = Networked.VoduzNetworker.MainPlayer.Object.Position;
        if (direction.Y >= 0) return;
        var way = (origin + direction * ((feet.Y - origin.Y) / direction.Y) - feet).XZ();
        if (way == Vector2.Zero) return;
        PlayerControls.Aim(Vector2.Normalize(way));
        PlayerControls.Attack();
        PlayerControls.ReleaseAim();
    }

    /// <summary>Up on the screen is away from the camera.</summary>
    static Vector2 OnGround(Vector2 stick, Camera camera)
    {
        var forward = camera.Object.Forward.XZ().NormalizedSafe();
        return forward * stick.Y + new Vector2(-forward.Y, forward.X) * stick.X;
    }
}
