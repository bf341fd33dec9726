namespace PawBrawl.Framework.Maths;

/// <summary>Two values that are compared by what they hold.</summary>
public class Pair<TA, TB>(TA a, TB b) : TQObject
{
    public Pair() : this(default!, default!) { }
    public Pair(Pair<TA, TB> other) : this(other.A, other.B) { }

    /// <summary>Weight of the second value in the hash, for all pairs of these types.</summary>
    public static int HashWidth { get; set; } = 65535;

    public TA A { get; set; } = a;
    public TB B { get; set; } = b;

    public static bool operator ==(Pair<TA, TB>? a, Pair<TA, TB>? b) => a is null ? b is null : a.Equals(b);
    public static bool operator !=(Pair<TA, TB>? a, Pair<TA, TB>? b) => !(a == b);

    public virtual bool Equals(Pair<TA, TB>? other) =>
        other is not null && EqualityComparer<TA>.Default.Equals(A, other.A) && EqualityComparer<TB>.Default.Equals(B, other.B);

    public override bool Equals(object? other) => Equals(other as Pair<TA, TB>);
    public override int GetHashCode() => unchecked((A?.GetHashCode() ?? 0) + HashWidth * (B?.GetHashCode() ?? 0));
    public override string ToString() => $"({A}, {B})";

    public override void Recycle()
    {
        base.Recycle();
        (A, B) = (default!, default!);
    }
}
