using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Physics;

/// <summary>How a moving collider's surface behaves. What stands still takes the values of what touches it.</summary>
public sealed class PhysicsMaterial : DataAsset
{
    public const float c_Friction = 0.6f;

    /// <summary>0 slides like ice, 1 grips.</summary>
    public float Friction { get; set; } = c_Friction;

    /// <summary>The share of the speed that is left after a bounce. Impacts below 1 unit a second never bounce.</summary>
    public float Bounce { get; set; }
}
