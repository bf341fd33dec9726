using System.Numerics;
using PawBrawl.Engine.Content;

namespace PawBrawl.Engine.Graphics.Islands;

/// <summary>
/// A round island of lawn and sand in shallow water, flat where it is walked on. It is only the look of the ground:
/// colliders stand in the scene beside it.
/// </summary>
[OwnObject]
public sealed class Island : Component
{
    /// <summary>Of the lawn, before the shore begins; the edge wavers outwards.</summary>
    public float Radius { get; set; } = 33;

    /// <summary>Width of the water around it. 0 ends in a cliff.</summary>
    public float Sea { get; set; } = 4;

    /// <summary>So much longer it is towards z: tall windows are looked through from far off, and would show its end.</summary>
    public float Front { get; set; }

    public int Seed { get; set; } = 1;

    /// <summary>Turns lawn into sand: trails and clearings are then green.</summary>
    public bool IsSandy { get; set; }

    public List<Trail> Trails { get; set; } = [];
    public List<Clearing> Clearings { get; set; } = [];
    public List<Clearing> Ponds { get; set; } = [];

    /// <summary>Tufts of grass on a square unit of open lawn.</summary>
    public float Tufts { get; set; } = 3.4f;

    /// <summary>Share of the tufts with flowers beside them.</summary>
    public float Flowers { get; set; } = 0.14f;

    public Color GrassDark { get; set; } = Color.Parse("6BB85C");
    public Color Grass { get; set; } = Color.Parse("80C75E");
    public Color GrassLight { get; set; } = Color.Parse("99D669");
    public Color Sand { get; set; } = Color.Parse("F5D9A1");
    public Color SandWorn { get; set; } = Color.Parse("EBC78C");

    protected override void OnEnabled() => Visuals.Current.Islands.Add(this);
    protected override void OnDisabled() => Visuals.Current.Islands.Remove(this);
}

/// <summary>A way through the grass.</summary>
[Settings]
public sealed class Trail
{
    /// <summary>X and z from the middle of the island.</summary>
    public Vector2[] Points { get; set; } = [];

    /// <summary>Half of it lies on each side.</summary>
    public float Width { get; set; } = 1.3f;
}

[Settings]
public sealed class Clearing
{
    public Vector2 At { get; set; }
    public float Radius { get; set; } = 2;
}
