/*
 * Recognises the library's types by their displayed names instead of by symbol, and writes type
 * names and attribute settings for the generator.
 */
using Microsoft.CodeAnalysis;

namespace PawBrawl.Netplay.Generator;

static class TypeNames
{
    const string c_Root = "PawBrawl.Netplay.";

    static readonly SymbolDisplayFormat s_Full = SymbolDisplayFormat.FullyQualifiedFormat
        .AddMiscellaneousOptions(SymbolDisplayMiscellaneousOptions.IncludeNullableReferenceTypeModifier);

    /// <summary>The type as it can be written anywhere.</summary>
    public static string Full(this ITypeSymbol type) => type.ToDisplayString(s_Full);

    /// <summary>
    /// Unlike Full, drops the question mark of nullable references: string? gives string.
    /// </summary>
    public static string Plain(this ITypeSymbol type) => type.ToDisplayString(SymbolDisplayFormat.FullyQualifiedFormat);

    /// <summary>
    /// The original definition shows type parameters, so NetworkList&lt;int&gt; becomes
    /// PawBrawl.Netplay.NetworkList&lt;T&gt; and matches "NetworkList"; the "&lt;" keeps longer
    /// names with the same start out.
    /// </summary>
    public static bool Is(this ITypeSymbol type, string name) => type.OriginalDefinition.ToDisplayString() is var full
        && (full == name || full == c_Root + name || full.StartsWith(c_Root + name + "<"));

    /// <summary>
    /// Counts the type itself, but no interfaces, since only base types are walked.
    /// </summary>
    public static bool DerivesFrom(this ITypeSymbol type, string name) => type.Is(name) || type.Ancestors().Any(t => t.Is(name));

    public static IEnumerable<ITypeSymbol> Ancestors(this ITypeSymbol type)
    {
        for (var t = type.BaseType; t != null; t = t.BaseType) yield return t;
    }

    public static bool IsNetworkStruct(this ITypeSymbol type) =>
        type.IsValueType && type.AllInterfaces.Any(i => i.ToDisplayString().StartsWith(c_Root + "Replication.INetworkStruct<"));

    /// <summary>
    /// A null or a value of another type also gives the fallback; Roslyn hands enum values over as
    /// their underlying integers.
    /// </summary>
    public static T Named<T>(this AttributeData attribute, string name, T otherwise)
    {
        foreach (var argument in attribute.NamedArguments)
            if (argument.Key == name && argument.Value.Value is T value) return value;
        return otherwise;
    }
}
