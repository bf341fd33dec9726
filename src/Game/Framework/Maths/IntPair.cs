/*
 * Adds two pairs of whole numbers part by part, wrapping round silently on overflow.
 */
namespace PawBrawl.Framework.Maths;

public sealed class IntPair(int a, int b) : Pair<int, int>(a, b)
{
    public IntPair() : this(0, 0) { }
    public IntPair(IntPair other) : this(other.A, other.B) { }

    public static IntPair operator +(IntPair a, IntPair b) => new(unchecked(a.A + b.A), unchecked(a.B + b.B));
}
