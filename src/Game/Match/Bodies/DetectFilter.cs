using PawBrawl.App.Interactions;

namespace PawBrawl.Match.Bodies;

/// <summary>What somebody wants to know of his surroundings.</summary>
public sealed class DetectFilter
{
    /// <summary><see cref="EObjectType.None"/> among them stands for all.</summary>
    public EObjectType[] Types { get; init; } = [];

    /// <summary>All filters of one object are given what lies within the largest distance of them.</summary>
    public float Distance { get; init; }
    public bool OnlyTheNearest { get; init; }
    public bool OnScreen { get; init; }

    internal int UID { get; set; }
    internal Action<ActionWorldObject[]?> OnChange { get; set; } = null!;
    internal string? LastSeen { get; set; }
}
