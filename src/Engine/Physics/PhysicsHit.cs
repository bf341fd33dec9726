using System.Numerics;

namespace PawBrawl.Engine.Physics;

/// <param name="Normal">Points out of what was hit.</param>
/// <param name="Distance">From the start; 0 for something touched there already.</param>
public readonly record struct PhysicsHit(Collider Collider, Vector3 Point, Vector3 Normal, float Distance);
