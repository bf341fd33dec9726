namespace PawBrawl.Match.Walking;

/// <summary>What rays and overlaps of the match and the worlds look for: one bit for each layer of Resources/Layers.</summary>
public static class AWMask
{
    public const uint Ground = 0x41;
    public const uint Swimable = 0x1000010;
    public const uint SpellSurface = Ground | 0x10;
    public const uint Characters = 0x1200;
    public const uint Detector = 0x400;
    public const uint FlyOver = Swimable | Ground;
    public const uint CaptureObstacle = 0x81;
    public const uint JumpStart = Swimable | 1;
    public const uint JumpEnd = 1;
    public const uint NavDeadZone = 0x10000;
    /// <summary>Nothing: no layer marks holes.</summary>
    public const uint JumpHole = 0;
    public const uint NotReachable = NavDeadZone | 0x80;
    public const uint NotAutoJumpable = NotReachable | 0x20000;
    public const uint Invoker = Ground | Swimable;
    public const uint InvokerNotAllowed = NavDeadZone;
    public const uint PathFinderObstacle = Ground | NotReachable | NavDeadZone;
    public const uint NoBuddies = 0x1000;
    public const uint SpawnObstacles = NavDeadZone | Characters | 0x80;
    public const uint ProjectileHover = Ground | Swimable;
    public const uint RangedAttackObstacles = NavDeadZone | 0x81;

    /// <summary>What a ray meets that was given no mask.</summary>
    public const uint Anything = ~0x4u;
}
