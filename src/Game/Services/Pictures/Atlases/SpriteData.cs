using System.Numerics;

namespace PawBrawl.Services.Pictures;

/// <summary>Where a sprite lies on its atlas, from 0 to 1, by its lower left corner.</summary>
public sealed class SpriteData(float xp, float yp, float xs, float ys) : TQObject
{
    public Vector2 UVPos { get; } = new(xp, yp);
    public Vector2 UVSize { get; } = new(xs, ys);
}
