using System.Numerics;
using PawBrawl.Engine.Graphics;

namespace PawBrawl.Services.Pictures;

/// <summary>A sprite and where it came to lie.</summary>
public sealed class STexture(Texture texture)
{
    public Texture Texture => texture;

    /// <summary>Its lower left corner on its page, in pixels.</summary>
    public Vector2 Offset { get; set; }

    /// <summary>Its page; -1 as long as it has none.</summary>
    public int Atlas { get; set; } = -1;
}

/// <summary>Asks for a place for a sprite.</summary>
/// <param name="TexInd">Its number in the list.</param>
/// <param name="Width">With what is kept free around it, like the height.</param>
public readonly record struct SIndex(int TexInd, int Width, int Height, string Name);
