using System.Numerics;

namespace PawBrawl.Engine.Models;

/// <summary>
/// A finished model as plain arrays, ready to be uploaded. Units: the avatar is 1.6 high, y is up, characters face +z,
/// feet at 0. Triangles run counter-clockwise. A model is one mesh plus the few <see cref="Pieces"/> that are drawn
/// differently.
/// </summary>
public sealed class ModelMesh
{
    /// <summary>The recipe's address, or a piece's name ("Leaves").</summary>
    public required string Name { get; init; }

    public ESurface Surface { get; init; }

    public required Vector3[] Positions { get; init; }
    public required Vector3[] Normals { get; init; }

    /// <summary>Four bytes a vertex: red, green, blue, and how open the corner is (255 = nothing near).</summary>
    public required byte[] Colours { get; init; }

    /// <summary>X: glow, 0 to 1. Y: the <see cref="ETint"/> whose colour multiplies this vertex; never mixed inside a triangle.</summary>
    public required Vector2[] GlowAndTint { get; init; }

    /// <summary>Bone A, bone B, weight of A, gloss (on leaves: how far the wind moves them). Bones index <see cref="Bones"/>.</summary>
    public required Vector4[] Skin { get; init; }

    public required ushort[] Indices { get; init; }

    /// <summary>So many of the first triangles make the form. The rest are marks pressed on it, which no outline needs.</summary>
    public int FormTriangles { get; init; }

    /// <summary>Parents stand before their children. At most <see cref="c_MaxBones"/>.</summary>
    public required ModelBone[] Bones { get; init; }

    public required ModelAnchor[] Anchors { get; init; }

    /// <summary>Further meshes of the same model, with the same bones: a tree's "Leaves".</summary>
    public ModelMesh[] Pieces { get; init; } = [];

    public Vector3 Min { get; init; }
    public Vector3 Max { get; init; }

    /// <summary>Radius of the ring drawn under the character's feet.</summary>
    public float RingRadius { get; init; }

    /// <summary>How far above the ground a floating character rests.</summary>
    public float Hover { get; init; }

    public const int c_MaxBones = 32;

    public int TriangleCount => Indices.Length / 3 + Pieces.Sum(piece => piece.TriangleCount);
}

/// <summary>A plain node of the skeleton. The pivot is where it stands in the model at rest, without any turn.</summary>
public readonly record struct ModelBone(string Name, int Parent, Vector3 Pivot);

/// <summary>A named place on the model ("AnchorHead", "AnchorShot") that moves with a bone. Given in model space at rest.</summary>
public readonly record struct ModelAnchor(string Name, int Bone, Vector3 Position);

/// <summary>How a mesh wants to be drawn.</summary>
public enum ESurface
{
    Solid,

    /// <summary>Both sides, softer light, no rim and no gloss.</summary>
    Leaf,
}

/// <summary>Which colour of the wearer multiplies a vertex. Such places are sculpted white.</summary>
public enum ETint
{
    None,

    /// <summary>The player's or team's colour.</summary>
    Team,

    /// <summary>The part's own colour ("_BaseColor"): hair.</summary>
    Base,

    /// <summary>The wearer's skin ("_PrimaryColor").</summary>
    Skin,

    /// <summary>The wearer's eyes ("_PrimaryColor" of the material "Eyes").</summary>
    Eyes,
}

/// <summary>How finely a recipe is built.</summary>
public enum EModelDetail
{
    /// <summary>Seen in a match, about 100 pixels high.</summary>
    Match,

    /// <summary>Seen large in the lobby, the shop and portraits.</summary>
    Lobby,

    /// <summary>Only its shadow is seen.</summary>
    Shadow,
}
