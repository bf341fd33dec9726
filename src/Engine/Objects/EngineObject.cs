using System.Diagnostics.CodeAnalysis;
using System.Runtime.CompilerServices;

namespace PawBrawl.Engine;

/// <summary>
/// Base of everything whose life the engine ends. A destroyed object equals null through every reference that is kept:
/// test with <c>==</c>, or with <see cref="EngineObjectExtensions.IsNull"/> where the reference is typed as an interface.
/// </summary>
public abstract class EngineObject
{
    public bool IsDestroyed { get; internal set; }

    public static bool operator ==(EngineObject? a, EngineObject? b)
    {
        if (ReferenceEquals(a, b)) return true;
        if (a is null) return b!.IsDestroyed;
        return b is null && a.IsDestroyed;
    }

    public static bool operator !=(EngineObject? a, EngineObject? b) => !(a == b);

    public static implicit operator bool([NotNullWhen(true)] EngineObject? o) => o is { IsDestroyed: false };

    public sealed override bool Equals(object? other) => other is null ? IsDestroyed : ReferenceEquals(this, other);

    public sealed override int GetHashCode() => RuntimeHelpers.GetHashCode(this);
}

public static class EngineObjectExtensions
{
    /// <summary>True for null and for destroyed objects, whatever the reference is typed as.</summary>
    public static bool IsNull([NotNullWhen(false)] this object? o) => o is null or EngineObject { IsDestroyed: true };

    /// <summary>Real null for a destroyed object, so that <c>o.Live()?.Name</c> and <c>o.Live() ?? other</c> are safe.</summary>
    public static T? Live<T>(this T? o) where T : EngineObject => o != null ? o : null;
}
