using System.Numerics;

namespace PawBrawl.Match.Walking;

/// <summary>A place in a territory, reached from its parent.</summary>
public sealed class TerritoryNode(Vector3 position, TerritoryNode? parent)
{
    static int s_UIDProgress;

    public int UID { get; } = s_UIDProgress++;
    public Vector3 Position { get; } = position;
    public Vector2 Position2D => Position.XZ();

    /// <summary>None for the first.</summary>
    public TerritoryNode? Parent { get; } = parent;

    /// <summary>At the edge: worth walking to.</summary>
    public bool Extrimity { get; set; }
    public bool Removed { get; set; }
}
