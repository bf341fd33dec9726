using PawBrawl.Engine.Models.Marks;
using PawBrawl.Engine.Models.Solids;

namespace PawBrawl.Engine.Models.Recipes;

/// <summary>What a recipe text says, ready to be built at any detail.</summary>
public sealed class ModelRecipe
{
    public required string Name { get; init; }

    /// <summary>The texts it was read from, its own and those it builds on: the same texts give the same mesh.</summary>
    public List<string> Sources { get; } = [];

    public List<ModelBone> Bones { get; } = [];
    public List<ModelAnchor> Anchors { get; } = [];

    /// <summary>Triangle budget at match detail.</summary>
    public int Triangles { get; internal set; } = 1000;

    /// <summary>Grid size at match detail.</summary>
    public float Grid { get; internal set; } = .045f;

    public float RingRadius { get; internal set; } = .55f;
    public float Hover { get; internal set; }

    internal List<ShapeGroup> Groups { get; } = [];
    internal List<Mark> Marks { get; } = [];
    internal List<Solid> Solids { get; } = [];
}
