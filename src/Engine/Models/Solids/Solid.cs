using System.Numerics;
using PawBrawl.Engine.Models.Meshing;

namespace PawBrawl.Engine.Models.Solids;

/// <summary>A thing that is cut or folded instead of melted: stones, crystals, leaves. It brings its own triangles.</summary>
abstract class Solid
{
    public string Piece { get; init; } = "";
    public int Bone { get; init; }
    public Matrix4x4 Place { get; set; } = Matrix4x4.Identity;

    /// <summary>The same thing, carried around the model's middle.</summary>
    public Solid Turned(float angle)
    {
        var copy = (Solid)MemberwiseClone();
        copy.Place = Place * Matrix4x4.CreateRotationY(angle);
        return copy;
    }

    public abstract void Build(MeshDraft into, bool fine);

    /// <summary>What casts its shadow; itself, unless it has a coarser form.</summary>
    public virtual void BuildShadow(MeshDraft into) => Build(into, false);
}
