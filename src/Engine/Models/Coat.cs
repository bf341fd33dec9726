using System.Numerics;

namespace PawBrawl.Engine.Models;

/// <summary>What a place of the surface looks like.</summary>
readonly record struct Coat(Vector3 Colour, float Glow, float Gloss, ETint Tint)
{
    public static Coat Mix(in Coat from, in Coat to, float share) => new(
        Vector3.Lerp(from.Colour, to.Colour, share),
        float.Lerp(from.Glow, to.Glow, share),
        float.Lerp(from.Gloss, to.Gloss, share),
        from.Tint); // a soft border never changes whose colour it is
}
