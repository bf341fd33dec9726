using System.Numerics;

namespace PawBrawl.Engine.Physics;

/// <summary>Looks down on every cell of an area: how high it lies, how steep, and whether a walker has room there.</summary>
static class GroundBaker
{
    public static WalkableGround Bake(WalkableArea area, PhysicsWorld physics)
    {
        int width = Math.Max(1, (int)(area.Size.X / area.Cell)), depth = Math.Max(1, (int)(area.Size.Z / area.Cell));
        var corner = area.Object.Position - new Vector3(width, 0, depth) * area.Cell / 2;
        float top = area.Object.Position.Y + area.Size.Y / 2;
        float flattest = MathF.Cos(area.SteepestSlope * Angles.ToRadians), radius = area.WalkerRadius + area.Cell / 2;
        uint ground = World.Layers.Mask(area.Ground), walls = World.Layers.Mask(area.Obstacles), water = World.Layers.Mask(area.Water);

        var spots = new (float Height, Vector3 Normal)[width * depth];
        for (int i = 0; i < spots.Length; i++)
        {
            spots[i] = (float.NaN, Vector3.UnitY);
            var above = (corner + new Vector3((i % width + 0.5f) * area.Cell, 0, (i / width + 0.5f) * area.Cell)) with { Y = top };
            bool solid = physics.LookDown(above, area.Size.Y, ground | walls, false, out var hit);
            if (solid && (hit.Collider.LayerBit & ground) == 0) continue;
            var (height, normal) = (solid ? hit.Point.Y : float.NaN, hit.Normal);
            if (water != 0 && physics.LookDown(above, area.Size.Y, water, true, out var surface) && !(height > surface.Point.Y - area.Draught))
                (height, normal) = (surface.Point.Y - area.Draught, Vector3.UnitY);
            if (float.IsNaN(height) || normal.Y < flattest) continue;
            var room = above with { Y = height + area.StepHeight + 0.1f + radius };
            if (!physics.IsBlocked(room, radius, ground | walls)) spots[i] = (height, normal);
        }
        return new WalkableGround(corner, area.Cell, width, depth, spots, area.StepHeight);
    }
}
