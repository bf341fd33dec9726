using System.Numerics;

namespace PawBrawl.Match.Walking;

/// <summary>Where buddies and ultimates may come down. A player's program asks before he lets go, and the host asks again.</summary>
static class Landing
{
    /// <summary>Higher than anything that stands on the ground.</summary>
    const float c_Above = 20;
    const float c_Clear = 30;

    /// <summary>However far above or below it somebody points.</summary>
    public static Vector3 OnGround(Vector3 place) => Cast.Down(place.Up(c_Above), 2 * c_Above, AWMask.Invoker, out var ground) ? ground.Point : place;

    public static bool IsAllowed(Vector3 place) => !Cast.Down(OnGround(place).Up(c_Clear), c_Clear, AWMask.InvokerNotAllowed);
}
