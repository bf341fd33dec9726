using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Props;

static class TextureOffsets
{
    /// <summary>Moves a texture over the surface. A material keeps scale and offset of each beside it.</summary>
    public static void SetTextureOffset(this Material material, string texture, Vector2 offset)
    {
        var property = texture + "_ST";
        var scale = material.Has(property) ? material.GetVector(property) : Vector4.One;
        material.SetVector(property, new(scale.X, scale.Y, offset.X, offset.Y));
    }
}
