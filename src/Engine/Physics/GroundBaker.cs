using System.Numerics;

namespace PawBrawl.Engine.Physics;

/// <summary>
/// Looks down on every cell of an area: how high it lies, how steep, and whether a walker has room there. Bit by bit, as all at once would
/// hold up a frame; what comes into the scene after it was made does not count.
/// </summary>
sealed class GroundBaker
{
    readonly WalkableArea m_Area;
    readonly PhysicsWorld m_Physics;
    readonly Vector3 m_Corner;
    readonly int m_Width, m_Newest;
    readonly (float Height, Vector3 Normal)[] m_Spots;
    int m_Done;

    public GroundBaker(WalkableArea area, PhysicsWorld physics)
    {
        (m_Area, m_Physics, m_Newest) = (area, physics, physics.NextId());
        m_Width = Math.Max(1, (int)(area.Size.X / area.Cell));
        int depth = Math.Max(1, (int)(area.Size.Z / area.Cell));
        m_Corner = area.Object.Position - new Vector3(m_Width, 0, depth) * area.Cell / 2;
        m_Spots = new (float, Vector3)[m_Width * depth];
    }

    public bool IsDone => m_Done == m_Spots.Length;

    /// <summary>The next so many cells.</summary>
    public void Look(int cells)
    {
        var (size, cell) = (m_Area.Size, m_Area.Cell);
        float top = m_Area.Object.Position.Y + size.Y / 2;
        float flattest = MathF.Cos(m_Area.SteepestSlope * Angles.ToRadians), radius = m_Area.WalkerRadius + cell / 2;
        uint ground = World.Layers.Mask(m_Area.Ground), walls = World.Layers.Mask(m_Area.Obstacles), water = World.Layers.Mask(m_Area.Water);

        for (int end = m_Done + Math.Min(cells, m_Spots.Length - m_Done); m_Done < end; m_Done++)
        {
            ref var spot = ref m_Spots[m_Done];
            spot = (float.NaN, Vector3.UnitY);
            var above = (m_Corner + new Vector3((m_Done % m_Width + 0.5f) * cell, 0, (m_Done / m_Width + 0.5f) * cell)) with { Y = top };
            bool solid = m_Physics.LookDown(above, size.Y, ground | walls, false, m_Newest, out var hit);
            if (solid && (hit.Collider.LayerBit & ground) == 0) continue;
            var (height, normal) = (solid ? hit.Point.Y : float.NaN, hit.Normal);
            if (water != 0 && m_Physics.LookDown(above, size.Y, water, true, m_Newest, out var surface) && !(height > surface.Point.Y - m_Area.Draught))
                (height, normal) = (surface.Point.Y - m_Area.Draught, Vector3.UnitY);
            if (float.IsNaN(height) || normal.Y < flattest) continue;
            var room = above with { Y = height + m_Area.StepHeight + 0.1f + radius };
            if (!m_Physics.IsBlocked(room, radius, ground | walls, m_Newest)) spot = (height, normal);
        }
    }

    /// <summary>Once it is done. On any thread.</summary>
    public WalkableGround Finish() => new(m_Corner, m_Area.Cell, m_Width, m_Spots.Length / m_Width, m_Spots, m_Area.StepHeight);
}
