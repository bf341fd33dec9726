using System.Numerics;
using PawBrawl.Engine.Input;

namespace PawBrawl.Match.Hud.Devices;

/// <summary>
/// Where a pad's sticks point while one of its buttons is held: the right one, or the left one for thumbs that are busy. It
/// follows a little slowly, so that a stick that is let go together with the button has not moved the aim yet.
/// </summary>
public sealed class PadAim
{
    const float c_Points = 0.3f, c_Speed = 10;

    /// <summary>1 is as far as one can reach.</summary>
    public Vector2 Stick { get; private set; }

    public void Begin() => Stick = Vector2.Zero;

    public void Update(InputDevices devices)
    {
        var wanted = devices.RightStick.Length() > c_Points ? devices.RightStick : devices.PadStick;
        if (wanted.Length() > c_Points) Stick = Vector2.Lerp(Stick, wanted, Math.Min(1, c_Speed * World.Clock.RealDelta));
    }
}
