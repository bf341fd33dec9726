/*
 * Converts part by part between pairs or triples and float vectors, with each call building a new
 * result. Whole numbers beyond 2^24 can lose their last digits in a vector's floats.
 */
using System.Numerics;

namespace PawBrawl.Framework.Maths;

/// <summary>Between pairs and vectors. To whole numbers, halves go to the even neighbour. Waits for its first user.</summary>
public static class PairExtensions
{
    public static Vector2 ToVector2(this Pair<int, int> pair) => new(pair.A, pair.B);
    public static Vector2 ToVector2(this Pair<float, float> pair) => new(pair.A, pair.B);
    /// <summary>
    /// Goes through ToIntPair so that both round alike; this needs IntPair to convert implicitly to
    /// Pair&lt;int, int&gt;.
    /// </summary>
    public static Pair<int, int> ToPairIntInt(this Vector2 v) => v.ToIntPair();
    public static Pair<float, float> ToPairFloatFloat(this Vector2 v) => new(v.X, v.Y);
}

public static class IntPairExtensions
{
    /// <summary>
    /// Rounds before the cast, which alone would cut toward zero: -1.7 gives -2, not -1.
    /// </summary>
    public static IntPair ToIntPair(this Vector2 v) => new((int)MathF.Round(v.X), (int)MathF.Round(v.Y));
}

/// <summary>Waits for its first user.</summary>
public static class TripleExtensions
{
    public static Vector3 ToVector3(this Triple<int, int, int> triple) => new(triple.A, triple.B, triple.C);
    public static Vector3 ToVector3(this Triple<float, float, float> triple) => new(triple.A, triple.B, triple.C);
    public static Triple<int, int, int> ToIntTriple(this Vector3 v) => new((int)MathF.Round(v.X), (int)MathF.Round(v.Y), (int)MathF.Round(v.Z));
    public static Triple<float, float, float> ToFloatTriple(this Vector3 v) => new(v.X, v.Y, v.Z);
}
