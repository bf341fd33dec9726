/*
 * Holds three settable values; both operators go through Equals, and the hash is built from the
 * same three values. Changing one changes the hash, so leave a triple alone while it is a key in a
 * dictionary.
 */
namespace PawBrawl.Framework.Maths;

/// <summary>Three values that are compared by what they hold.</summary>
public class Triple<TA, TB, TC>(TA a, TB b, TC c) : TQObject
{
    const int c_HashHeight = 32000;
    const int c_HashWidth = c_HashHeight * c_HashHeight;

    public Triple() : this(default!, default!, default!) { }
    public Triple(Triple<TA, TB, TC> other) : this(other.A, other.B, other.C) { }

    public TA A { get; set; } = a;
    public TB B { get; set; } = b;
    public TC C { get; set; } = c;

    public static bool operator ==(Triple<TA, TB, TC>? a, Triple<TA, TB, TC>? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(Triple<TA, TB, TC>? a, Triple<TA, TB, TC>? b) => !(a == b);

    public override bool Equals(object? other) => other is Triple<TA, TB, TC> t
        && EqualityComparer<TA>.Default.Equals(A, t.A) && EqualityComparer<TB>.Default.Equals(B, t.B) && EqualityComparer<TC>.Default.Equals(C, t.C);

    /// <summary>
    /// The weights make order count: (1, 2, 0) gives 64001, (2, 1, 0) gives 32002. A null counts as
    /// 0, and overflow wraps.
    /// </summary>
    public override int GetHashCode() => unchecked((A?.GetHashCode() ?? 0) + c_HashHeight * (B?.GetHashCode() ?? 0) + c_HashWidth * (C?.GetHashCode() ?? 0));
    public override string ToString() => $"({A}, {B}, {C})";
}
