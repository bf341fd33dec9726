using System.Numerics;
using PawBrawl.Match.Rules;

namespace PawBrawl.Match.Stage;

/// <summary>An effect as a skill shows it.</summary>
[Settings]
public sealed class SSFX
{
    public SelectorENetworkVFX FX { get; set; } = new();

    /// <summary>0 is its own size.</summary>
    public float Scale { get; set; }
    public Vector3 Offset { get; set; }

    /// <summary>Moves along with the target.</summary>
    public bool Parented { get; set; }

    /// <summary>Shown between the two, turned from the one to the other.</summary>
    public bool IsImpactFX { get; set; }
}
